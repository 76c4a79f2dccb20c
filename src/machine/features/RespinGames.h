#pragma once
#include "engine/core/Step.h"

class PuzzleMachine;

// The stages of bonus games that spin again: the machine's own respins, or respins that a view plays.
engine::Step PerformReSpin(engine::Ref<PuzzleMachine> machine);
engine::Step PerformRandomSpin(engine::Ref<PuzzleMachine> machine);
engine::Step PerformNinelineRespin(engine::Ref<PuzzleMachine> machine);
engine::Step PerformBonusRespin(engine::Ref<PuzzleMachine> machine);
engine::Step PerformBonusFewTimesRespin(engine::Ref<PuzzleMachine> machine);

// Games that turn the machine's reels themselves begin with the win of the spin that has started them: it is
// paid and has its moment. Then the bar begins anew, unless the game only adds to that win.
engine::Step PayBeforeGame(engine::Ref<PuzzleMachine> machine, bool beginsBarAnew = true);
