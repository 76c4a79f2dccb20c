#pragma once
#include "engine/core/Step.h"

class PuzzleMachine;
enum class SmallGameState;

// Bonus games that happen on the machine's own reels: what players see and hear of them once the reels stand,
// before the win or after it. Their spins are the machine's respins.
namespace ReelGames {

using Perform = engine::Step (*)(engine::Ref<PuzzleMachine> machine);
Perform Find(SmallGameState state); // null for a game that is played elsewhere

void ExecuteSpecialPlayPre(PuzzleMachine& machine); // before a spin: lets go of what an ended game has left

} // namespace ReelGames
