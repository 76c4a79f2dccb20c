#pragma once
#include "engine/core/Component.h"

#include <string>

enum class SpinMode;

// Gives the spin button the pictures of the machine's mode.
class SpinButtonHandler : public engine::Component {
    COMPONENT(SpinButtonHandler, engine::Component)
public:
    void SetState(SpinMode state);

private:
    std::string _normalSprite, _pressedSprite, _autoNormalSprite, _autoPressedSprite;
};
