#pragma once
#include "engine/core/Component.h"

// Turns a wheel of prizes: it speeds up, and slows down towards the prize.
class RotaryTableController : public engine::Component {
    COMPONENT(RotaryTableController, engine::Component)
public:
    // Clockwise by whole turns and this angle. Ends once the wheel has stood still for a moment.
    engine::Step ControllerAnimation(float angle);

private:
    float StartSpeed = 60, MaxSpeed = 720, MinSpeed = 20; // degrees a second
    float ToMaxSpeedAngle = 720, RotateDownAnagle = 720;  // degrees
    float StopWaitTime = 1;                               // seconds
};
