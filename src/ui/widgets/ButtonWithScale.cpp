#include "ui/widgets/ButtonWithScale.h"

#include "engine/core/Node.h"

using namespace engine;

COMPONENT_TYPE(ButtonWithScale, FIELD(PressedScale))

void ButtonWithScale::OnCreate() {
    _oldScale = GetNode().GetPlace().scale;
}

void ButtonWithScale::OnPress(Vec2 /*point*/) {
    _isPressed = true;
    GetNode().SetScale({PressedScale, PressedScale, 1});
}

void ButtonWithScale::LetGo() {
    if (_isPressed)
        GetNode().SetScale(_oldScale);
    _isPressed = false;
}
