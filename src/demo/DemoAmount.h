#pragma once
#include "engine/core/Component.h"

#include <cstdint>

// A number of credits that counts to its new value instead of jumping there.
class DemoAmount : public engine::Component {
    COMPONENT(DemoAmount, engine::Component)
public:
    void OnEnable() override { Show(_value); }
    engine::StepHandle CountTo(std::int64_t value, float seconds);
    std::int64_t Value() const { return _value; } // where it counts to

private:
    void Show(std::int64_t value);

    std::int64_t _value = 0;
    std::int64_t _shown = 0;
};
