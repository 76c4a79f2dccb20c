#pragma once
#include "engine/core/Component.h"

// Lets the button of its node click, unless the player has switched sounds off.
class ButtonClickSound : public engine::Component {
    COMPONENT(ButtonClickSound, engine::Component)
public:
    void OnCreate() override;
    void Check(std::vector<std::string>& problems) override;
};
