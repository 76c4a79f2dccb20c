#pragma once
#include "engine/core/Component.h"

// Calls what its template names some seconds after it is shown. A clip or a button may ask for another call;
// each comes in its own time.
class WaitTimeCallFunction : public engine::Component {
    COMPONENT(WaitTimeCallFunction, engine::Component)
public:
    void OnEnable() override { WaitTime(Time); }
    void WaitTime(float seconds);

private:
    float Time = 0; // seconds
    engine::Calls WaitTimeCall;
};
