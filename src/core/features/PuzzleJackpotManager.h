#pragma once
#include "engine/core/Step.h"
#include "framework/SimpleSingleton.h"

// Lets the old jackpots grow for the whole run, whatever the player does.
class PuzzleJackpotManager : public SimpleSingleton<PuzzleJackpotManager> {
public:
    void Init();

private:
    engine::Step RefreshPools();

    engine::StepHost _steps;
};
