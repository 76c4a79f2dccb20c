#pragma once
#include "engine/core/Step.h"

class PuzzleMachine;

// The stage of free spins: their beginning, each of them, and the way back to paid ones.
engine::Step PerformFreeSpin(engine::Ref<PuzzleMachine> machine);

// Before each of them: the machine's counter tells which one it is. Ends at once before other spins.
engine::Step CountFreeSpin(engine::Ref<PuzzleMachine> machine);
