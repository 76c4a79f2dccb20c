#pragma once
#include "engine/core/Enum.h"

#include <array>

namespace engine {
class Node;
} // namespace engine

// Phases of a round that show at the sides of the reels.
ENUM(ReelSide, Start, Idle, Spin, SpinEnd, Respin, NormalWin, BigWin)

// Lights around the reels. Each phase has a place in the reel frame, which may look like something by itself;
// machines add templates of their own.
class ReelSideEffects {
public:
    void Init(engine::Node& reelFrame);
    void Show(ReelSide phase, bool isShown);

private:
    std::array<engine::Node*, 7> _places{}; // null in frames without such a place
};
