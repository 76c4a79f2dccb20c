#pragma once
#include "engine/core/Step.h"

class PuzzleMachine;

// The stage of free spins: their beginning, each of them, and the way back to paid ones.
engine::Step PerformFreeSpin(engine::Ref<PuzzleMachine> machine);
