#pragma once
#include "engine/core/Geometry.h"
#include "engine/core/Step.h"

namespace engine {
class Node;
} // namespace engine

class PuzzleMachine;
struct CoreCollectData;

// Small pictures on some of the symbols that land: things to collect, or what multiplies the win. They come
// into the window with their symbol and leave with it, unless they fly away first.
namespace CollectMarkers {

void GenerateCollectOnSymbols(PuzzleMachine& machine); // those of the result to which the reels now turn

// Lifts a marker over the reels; null if it isn't there. Then it can fly to a place in the world, and is
// gone.
engine::Node* Take(const PuzzleMachine& machine, const CoreCollectData& collect);
engine::Step Fly(engine::Ref<engine::Node> marker, engine::Vec2 target);

// Those on the line that multiply the win fly to it before it is paid.
engine::Step FlyToWin(engine::Ref<PuzzleMachine> machine);

} // namespace CollectMarkers
