#pragma once
#include "framework/AnimatorState.h"

// Calls what its template lists when an animator enters a state and when it leaves it.
class AnimatorStateEvent : public AnimatorState {
    COMPONENT(AnimatorStateEvent, AnimatorState)
    void OnStateEnter() override { engine::Invoke(OnStateEnterEvent); }
    void OnStateExit() override { engine::Invoke(OnStateExitEvent); }

    engine::Calls OnStateEnterEvent, OnStateExitEvent;
};
