#pragma once
#include "engine/core/Step.h"

class PuzzleMachine;
enum class SmallGameState;

// The stages of bonus games: what players see and hear of a game once the reels stand, before the win or
// after it. Some games happen on the machine's own reels, with its respins; others have a view of their own.
namespace ReelGames {

// It ends once, and the round goes on.
using Perform = engine::Step (*)(engine::Ref<PuzzleMachine> machine);
Perform Find(SmallGameState state); // of any game that a spin can start

void ExecuteSpecialPlayPre(PuzzleMachine& machine); // before a spin: lets go of what an ended game has left

} // namespace ReelGames
