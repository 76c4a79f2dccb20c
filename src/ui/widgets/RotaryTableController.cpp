#include "ui/widgets/RotaryTableController.h"

#include "engine/core/Node.h"

#include <cmath>

using namespace engine;

COMPONENT_TYPE(
    RotaryTableController,
    FIELD(_rotaryType),
    FIELD(StartSpeed),
    FIELD(MaxSpeed),
    FIELD(MinSpeed),
    FIELD(ToMaxSpeedAngle),
    FIELD(RotateDownAnagle),
    FIELD(StopWaitTime))

namespace {

constexpr float kTurn = 360; // degrees

} // namespace

Step RotaryTableController::ControllerAnimation(float angle) {
    const auto turn = [this](float from, float to, float distance) {
        const Vec3 clockwise{0, 0, -1};
        return RotateUtility::ARotateT(&GetNode(), from, to, distance, clockwise, MinSpeed, _rotaryType);
    };
    const float way = _rotaryType == RotaryType::Clockwise ? angle : kTurn - angle;
    co_await turn(StartSpeed, MaxSpeed, ToMaxSpeedAngle);
    if (way > 0)
        co_await turn(MaxSpeed, MaxSpeed, way);
    co_await turn(MaxSpeed, 0, RotateDownAnagle);
    co_await Seconds(StopWaitTime);
}

void RotaryTableController::Check(std::vector<std::string>& problems) {
    if (std::fmod(ToMaxSpeedAngle + RotateDownAnagle, kTurn) != 0)
        problems.emplace_back("ToMaxSpeedAngle and RotateDownAnagle must be whole turns together");
}
