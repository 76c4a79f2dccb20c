#pragma once
#include "machine/symbols/PuzzleReelFrame.h"

// The frame of a machine whose reels are single cells. What lies behind them comes as a whole, from the
// templates that the machine names in ReelBackGroup and ReelBackFrame.
class PuzzleReelFrameNineline : public PuzzleReelFrame {
    COMPONENT(PuzzleReelFrameNineline, PuzzleReelFrame)
protected:
    void InitReelBack() override;

private:
    engine::Ref<engine::Node> _reelBackGroupParent, _reelBackFrameParent;
};
