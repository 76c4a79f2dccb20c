/*
 * Builds the backs from two named templates, each under its own parent, without calling the base
 * class's InitReelBack.
 */
#include "machine/symbols/PuzzleReelFrameNineline.h"

#include "core/spin/BasicConfig.h"
#include "engine/core/Node.h"

COMPONENT_TYPE(PuzzleReelFrameNineline, FIELD(_reelBackGroupParent), FIELD(_reelBackFrameParent))

void PuzzleReelFrameNineline::InitReelBack() {
    AddReelBackGroup(Settings().ReelBackGroup, _reelBackGroupParent);
    Add(Settings().ReelBackFrame, _reelBackFrameParent);
}
