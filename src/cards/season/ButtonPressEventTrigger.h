#pragma once
#include "engine/view/TouchTarget.h"

namespace engine {
class Animator;
}

// Plays a clip as long as a finger rests on a control.
class ButtonPressEventTrigger : public engine::TouchTarget {
    COMPONENT(ButtonPressEventTrigger, engine::TouchTarget)
public:
    void OnCreate() override;
    void OnPress(engine::Vec2 point) override;
    void OnRelease(engine::Vec2 point) override;

private:
    engine::Ref<engine::Animator> PointerDownToActiveAnimator; // by default that of its own node
};
