#pragma once
#include "machine/symbols/PuzzleReelFrame.h"

// The frame of a machine that wears a border of its own. Instead of a cabinet it has single pieces, all with
// the same picture: one at each side, or joints, or strips between the reels, as ReelBackJointSlice says.
class PuzzleReelFrameChangeSkin : public PuzzleReelFrame {
    COMPONENT(PuzzleReelFrameChangeSkin, PuzzleReelFrame)
protected:
    void InitReelBack() override;
    void InitReelBackFrame() override;

private:
    std::vector<engine::Ref<engine::Image>> _reelBackFrameJoints; // left, middle, right
    std::vector<engine::Ref<engine::Image>> _reelBackVerts;       // strips, from the left
    engine::Ref<engine::Node> _reelShadowTopDown;
};
