/*
 * Starts one clip when a press begins and another when it ends.
 */
#include "cards/season/ButtonPressEventTrigger.h"

#include "engine/animation/Animator.h"
#include "engine/core/Node.h"

COMPONENT_TYPE(ButtonPressEventTrigger, OPTIONAL(PointerDownToActiveAnimator))

void ButtonPressEventTrigger::OnCreate() {
    // An animator set from outside wins. The handlers use it unasked, so one of the two must
    // exist.
    if (!PointerDownToActiveAnimator)
        PointerDownToActiveAnimator = GetNode().Get<engine::Animator>();
}

void ButtonPressEventTrigger::OnPress(engine::Vec2) {
    PointerDownToActiveAnimator->Play("AnNiu_Only");
}

void ButtonPressEventTrigger::OnRelease(engine::Vec2) {
    PointerDownToActiveAnimator->Play("Idle");
}
