#pragma once
#include "engine/core/Component.h"
#include "framework/RotateUtility.h"

// Turns a wheel of prizes: it speeds up, and slows down towards the prize.
class RotaryTableController : public engine::Component {
    COMPONENT(RotaryTableController, engine::Component)
public:
    // Clockwise by whole turns and this angle, or the other way to the same place. Ends once the wheel has
    // stood still for a moment.
    engine::Step ControllerAnimation(float angle);

    void Check(std::vector<std::string>& problems) override;

private:
    RotaryType _rotaryType = RotaryType::Clockwise;
    float StartSpeed = 60, MaxSpeed = 720, MinSpeed = 20; // degrees a second
    float ToMaxSpeedAngle = 720, RotateDownAnagle = 720;  // degrees, together whole turns
    float StopWaitTime = 1;                               // seconds
};
