#pragma once
#include "engine/core/Step.h"
#include "framework/SimpleSingleton.h"

// Coins burst over the screen while the credits count up to what the player has just got.
class GetCredits : public SimpleSingleton<GetCredits> {
public:
    static constexpr float EffectContinueTime = 2.2f; // seconds

    void PlayGetCreditEffect();

private:
    engine::Step Play();

    engine::Ref<engine::Node> _effectObj; // goes with its scene
    engine::StepHost _steps;
};
