#pragma once
#include "engine/core/Event.h"
#include "engine/core/Step.h"

// Runs steps for objects that are no components. They go on through every change of scene; whoever wants his
// to end with him has a StepHost as a member, or stops them.
namespace RoutineUtil {

void Init(); // once, before the first routine
engine::StepHandle StartRoutine(engine::Step step);
void StopRoutine(engine::StepHandle routine);

// For analytics, why a routine could not be stopped: 1 the host is gone, 2 the routine does not run.
inline engine::Event<int> onFault;

} // namespace RoutineUtil
