/*
 * Flips the animator's "Close" switch and, if asked, calls back after the clip's length. OnCreate
 * has to run first: it takes the animator that is set, else the node's own, else adds one, and the
 * other methods use it unchecked.
 */
#include "ui/effects/WidgetJumpController.h"

#include "engine/animation/Animator.h"
#include "engine/core/Node.h"
#include "framework/FrameTimer.h"

using namespace engine;

COMPONENT_TYPE(WidgetJumpController, OPTIONAL(_animator))

void WidgetJumpController::OnCreate() {
    if (!_animator)
        _animator = GetNode().Get<Animator>();
    if (_animator)
        return;
    _animator = GetNode().Add<Animator>();
    _animator->SetFile("UI/PanelJump.anim.json");
}

void WidgetJumpController::OnEnable() {
    _animator->SetBool("Close", false); // it may have jumped closed before
}

void WidgetJumpController::Open(bool open, Callback<> func) {
    constexpr double kRest = 0.1; // seconds; the change takes effect in the next frame
    _animator->SetBool("Close", !open);
    if (func)
        FrameTimer::Start(*this, _animator->Length() + kRest, std::move(func));
}
