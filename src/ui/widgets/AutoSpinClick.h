#pragma once
#include "engine/core/Component.h"

// Counts down on a button, and presses it: in auto spin the player may be away, and no window holds the
// rounds up for good. It is a child of the button, with a text or with one below it. It counts while a player
// could press the button too, begins anew if he can't for a moment, and ends with auto spin.
class AutoSpinClick : public engine::Component {
    COMPONENT(AutoSpinClick, engine::Component)
public:
    void OnEnable() override;
    void OnFrame() override;
    void Check(std::vector<std::string>& problems) override;

private:
    void Show();

    double _left = 0; // seconds; none once it has pressed
};
