#pragma once
#include "engine/core/Component.h"

#include <cstdint>

// A number of credits that counts to its new value instead of jumping there.
class DemoAmount : public engine::Component {
    COMPONENT(DemoAmount, engine::Component)
public:
    void OnCreate() override { CountTo(_value, 0); }
    engine::StepHandle CountTo(std::int64_t value, float seconds);
    std::int64_t Value() const { return _value; } // where it counts to

private:
    std::int64_t _value = 0;
};
