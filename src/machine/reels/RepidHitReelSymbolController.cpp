/*
 * Keeps a column of masks over one reel and shows symbol pictures on them. The masks are placed
 * once, from the reel's own row positions; after that a row number picks the mask to show, and a
 * reset hides the whole column.
 */
#include "machine/reels/RepidHitReelSymbolController.h"

#include "engine/animation/Animator.h"
#include "engine/core/Node.h"
#include "machine/reels/PuzzleReel.h"

using namespace engine;

COMPONENT_TYPE(
    RepidHitReelSymbolMask,
    FIELD(FireBorder),
    FIELD(Jackpot),
    FIELD(JackpotRespin),
    FIELD(JackpotBonus),
    FIELD(_animator))
COMPONENT_TYPE(RepidHitReelSymbolController, FIELD(_repidHitReelSymbolMasks))

void RepidHitReelSymbolMask::Show(SymbolType type, bool hasBorder, const std::string& clip) {
    // For a type other than these three no picture shows, just the border if it is asked for.
    Jackpot->SetActive(type == SymbolType::Jackpot);
    JackpotRespin->SetActive(type == SymbolType::BonusRespin);
    JackpotBonus->SetActive(type == SymbolType::Bonus);
    FireBorder->SetActive(hasBorder);
    GetNode().SetActive(true);
    _animator->SetTrigger(clip);
}

void RepidHitReelSymbolController::Init(const PuzzleReel& reel) {
    ReelSymbolControllBase::Init(reel);
    // Rows count from the bottom, so three masks stand at rows -1, 0 and 1.
    int row = -1;
    for (const auto& mask : _repidHitReelSymbolMasks) {
        const Vec2 place = reel.GetRowPosition(row++, GetNode());
        mask->GetNode().SetPosition({place.x, place.y, 0});
    }
}

void RepidHitReelSymbolController::ShowReelSymbolEffect(
    int row, SymbolType type, bool hasBorder, const std::string& clip) {
    // The lowest row is -1, so row -1 takes mask 0 and row 1 takes mask 2.
    _repidHitReelSymbolMasks[row + 1]->Show(type, hasBorder, clip);
}

void RepidHitReelSymbolController::ResetReelSymbolEffect() {
    for (const auto& mask : _repidHitReelSymbolMasks)
        mask->GetNode().SetActive(false);
}
