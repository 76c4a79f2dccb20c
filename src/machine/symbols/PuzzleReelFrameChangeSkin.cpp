/*
 * Places the outermost backs and frame pieces by the machine's settings and gives one of three
 * kinds of border pieces the machine's picture. A list with fewer than four numbers leaves a piece
 * where its template has it.
 */
#include "machine/symbols/PuzzleReelFrameChangeSkin.h"

#include "core/spin/BasicConfig.h"
#include "engine/core/Node.h"
#include "engine/view/Image.h"

using namespace engine;

COMPONENT_TYPE(
    PuzzleReelFrameChangeSkin, FIELD(_reelBackFrameJoints), FIELD(_reelBackVerts), FIELD(_reelShadowTopDown))

namespace {

// Position and size, if the machine gives any.
void Place(Node& node, const std::vector<float>& place) {
    if (place.size() < 4)
        return;
    node.SetLocalPosition({place[0], place[1]});
    node.SetSize({place[2], place[3]});
}

} // namespace

void PuzzleReelFrameChangeSkin::InitReelBack() {
    PuzzleReelFrame::InitReelBack();
    Place(_reelBacks.front()->GetNode(), Settings().ReelBackLeftPos);
    Place(_reelBacks.back()->GetNode(), Settings().ReelBackRightPos);
}

void PuzzleReelFrameChangeSkin::InitReelBackFrame() {
    const BasicConfig& basic = Settings();
    // The kinds count from 0 in this order: a ReelBackJointSlice of 1 picks the joints, and a
    // number outside 0 to 2 picks none.
    for (int kind = 0; const auto* pieces : {&_reelBackFrames, &_reelBackFrameJoints, &_reelBackVerts}) {
        const bool isChosen = kind++ == basic.ReelBackJointSlice;
        for (std::size_t i = 0; i < pieces->size(); ++i) {
            // Pieces beyond the end of ReelBackShow are shown; a listed one needs a 1.
            const bool isShown = i >= basic.ReelBackShow.size() || basic.ReelBackShow[i] == 1;
            DressBack(*(*pieces)[i], isChosen && isShown ? basic.ReelSkinFrame : "");
        }
    }
    Place(_reelBackFrames.front()->GetNode(), basic.ReelBackLeftFramePos);
    Place(_reelBackFrames.back()->GetNode(), basic.ReelBackRightFramePos);
    _reelShadowTopDown->SetActive(!basic.HideReelShadowTopDown);
}
