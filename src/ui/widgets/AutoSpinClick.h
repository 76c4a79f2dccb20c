#pragma once
#include "engine/core/Component.h"

// Counts down on a button, and presses it: in auto spin the player may be away, and no window holds the
// rounds up for good. Its text is a child of the button. It begins when both can be seen and the button be
// pressed, and ends with auto spin.
class AutoSpinClick : public engine::Component {
    COMPONENT(AutoSpinClick, engine::Component)
public:
    void OnEnable() override;
    void OnFrame() override;
    void Check(std::vector<std::string>& problems) override;

private:
    double _left = 0; // seconds; none once it has pressed
};
