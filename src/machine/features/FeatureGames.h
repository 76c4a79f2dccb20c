#pragma once
#include "engine/core/Step.h"

class PuzzleMachine;

// The stages of bonus games that take over their whole machine.
engine::Step PerformDeluxeVagas(engine::Ref<PuzzleMachine> machine);
engine::Step PerformCornucopia(engine::Ref<PuzzleMachine> machine);
engine::Step PerformMineCar(engine::Ref<PuzzleMachine> machine);
engine::Step PerformDemonHunter(engine::Ref<PuzzleMachine> machine);
