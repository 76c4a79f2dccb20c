#include "machine/symbols/MineCarNormalReelPuzzleSymbol.h"

#include "engine/animation/Animator.h"
#include "engine/core/Node.h"

using namespace engine;

COMPONENT_TYPE(MineCarNormalReelPuzzleSymbol)

void MineCarNormalReelPuzzleSymbol::StartRoll() {
    HideBonusBetEffect();
    PuzzleSymbolBase::StartRoll();
}

void MineCarNormalReelPuzzleSymbol::PlayBonusEnterAnim() {
    if (Node* effect = BonusBetEffect()) {
        SetImageEnabled(false);
        effect->SetActive(true);
    }
}

void MineCarNormalReelPuzzleSymbol::PlayBonusAnim(const std::string& clip) {
    if (Node* effect = BonusBetEffect())
        effect->GetBelow<Animator>()->Play(clip);
}

float MineCarNormalReelPuzzleSymbol::GetBonusDuration(const std::string& clip) {
    Node* effect = BonusBetEffect();
    return effect ? effect->GetBelow<Animator>()->LengthOf(clip) : 0;
}
