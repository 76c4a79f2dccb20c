#pragma once
#include "framework/AnimatorState.h"

// Holds an animator for a random time when it enters a state, so that neighbours do not move in step.
class RandomWaitTimePlay : public AnimatorState {
    COMPONENT(RandomWaitTimePlay, AnimatorState)
public:
    void OnDisable() override { Resume(); } // no state is left when a node is hidden

private:
    void OnStateEnter() override;
    void OnStateExit() override { Resume(); }
    void Resume();
    engine::Step Wait(float seconds);

    float _RandomWaitSecond = 2; // at most
};
