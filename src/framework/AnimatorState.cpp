/*
 * Turns an animator's signals for any state into OnStateEnter and OnStateExit for the one named by
 * _state.
 */
#include "framework/AnimatorState.h"

#include "engine/animation/Animator.h"

using namespace engine;

COMPONENT_TYPE(AnimatorState, FIELD(_animator), FIELD(_state))

void AnimatorState::OnCreate() {
    _animator->onBegin.Add(this, [this](const std::string& state) {
        if (state == _state)
            OnStateEnter();
    });
    _animator->onLeave.Add(this, [this](const std::string& state) {
        if (state == _state)
            OnStateExit();
    });
}

// States go by the names of their clips; a misspelt _state would never match, so it is reported
// here.
void AnimatorState::Check(std::vector<std::string>& problems) {
    const auto isState = [this](const Clip& clip) { return clip.name == _state; };
    if (std::ranges::none_of(_animator->Clips(), isState))
        problems.push_back("its animator has no state " + _state);
}
