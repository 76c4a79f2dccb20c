/*
 * Turns a node by RotateSpeed every tenth of a second: 10 degrees a step make a full turn in 3.6
 * seconds.
 */
#include "ui/effects/LoadingRrotating.h"

#include "engine/core/Node.h"

using namespace engine;

COMPONENT_TYPE(LoadingRrotating, FIELD(_RotateObject), FIELD(RotateSpeed))

void LoadingRrotating::OnEnable() {
    // Two loops at once would turn it twice as fast.
    StopSteps();
    Start(Turn());
}

Step LoadingRrotating::Turn() {
    while (_RotateObject) {
        Vec3 rotation = _RotateObject->GetPlace().rotation;
        rotation.z += RotateSpeed;
        _RotateObject->SetRotation(rotation);
        co_await Seconds(0.1);
    }
}
