#pragma once
#include "engine/view/TouchTarget.h"

// Gives a view another size as long as a finger presses it.
class ButtonWithScale : public engine::TouchTarget {
    COMPONENT(ButtonWithScale, engine::TouchTarget)
public:
    void OnCreate() override;
    void OnPress(engine::Vec2 point) override;
    void OnRelease(engine::Vec2 /*point*/) override { LetGo(); }
    void OnExit() override { LetGo(); }
    void OnDisable() override { LetGo(); }

private:
    void LetGo();

    float PressedScale = 0.9f;
    engine::Vec3 _oldScale;
    bool _isPressed = false; // the mouse also leaves views that it has not pressed
};
