/*
 * Spins the node in up to three legs, each awaited before the next, so whoever awaits the whole
 * step goes on only after the final pause.
 */
#include "lobby/RotaryTableController.h"

#include "engine/core/Node.h"
#include "framework/RotateUtility.h"

using namespace engine;

COMPONENT_TYPE(
    RotaryTableController,
    FIELD(StartSpeed),
    FIELD(MaxSpeed),
    FIELD(MinSpeed),
    FIELD(ToMaxSpeedAngle),
    FIELD(RotateDownAnagle),
    FIELD(StopWaitTime))

Step RotaryTableController::ControllerAnimation(float angle) {
    const auto turn = [this](float from, float to, float distance) {
        const Vec3 clockwise{0, 0, -1};
        return RotateUtility::ARotateT(
            &GetNode(), from, to, distance, clockwise, MinSpeed, RotaryType::Clockwise);
    };
    // With the default distances and an angle of 90 the wheel turns 720 + 90 + 720 = 1530 degrees:
    // four whole turns and 90.
    co_await turn(StartSpeed, MaxSpeed, ToMaxSpeedAngle);
    if (angle > 0)
        co_await turn(MaxSpeed, MaxSpeed, angle);
    co_await turn(MaxSpeed, 0, RotateDownAnagle);
    co_await Seconds(StopWaitTime);
}
