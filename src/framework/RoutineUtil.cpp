/*
 * Lends plain code a component to run steps on: Init adds it to the GameInstance holder, and
 * StartRoutine hands it the steps.
 */
#include "framework/RoutineUtil.h"

#include "framework/Singleton.h"

#include <cassert>

using namespace engine;

namespace {

class RoutineComponent : public Component {
    COMPONENT(RoutineComponent, Component)
};
COMPONENT_TYPE(RoutineComponent)

Ref<RoutineComponent> host;

} // namespace

void RoutineUtil::Init() {
    host = GameInstance::Holder().Add<RoutineComponent>();
}

StepHandle RoutineUtil::StartRoutine(Step step) {
    assert(host && "Init comes first");
    return host->Start(std::move(step));
}

void RoutineUtil::StopRoutine(StepHandle routine) {
    // Both checks only report: one call can raise 1 and then 2.
    if (!host)
        onFault.Raise(1);
    if (!routine.IsRunning())
        onFault.Raise(2);
    routine.Stop();
}
