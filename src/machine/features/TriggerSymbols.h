#pragma once
#include "engine/core/Step.h"

class PuzzleMachine;

// The symbols that have started a bonus game have their moment before it begins.

// All together, until they have gone out again.
engine::Step ShowTriggerSmallGameSymbolEffects(engine::Ref<PuzzleMachine> machine);
void LightTriggerSmallGameSymbols(PuzzleMachine& machine); // until the next spin

// One after the other, at the times that the machine's Basic sheet gives.
void ShowTriggerSmallGameSymbolEffectsDelay(PuzzleMachine& machine);
float GetTriggerSymbolLightDelay(int turn); // seconds until one of them lights up, counted from 0
