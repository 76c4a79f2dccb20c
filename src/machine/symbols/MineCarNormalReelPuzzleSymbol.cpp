/*
 * Swaps the symbol's picture for its bonus effect, then blows that up and waits for the clip to
 * end. PlayBonusEnterAnim must come first, as PlayBonusAnim doesn't activate the effect; StartRoll
 * hides it.
 */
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

Step MineCarNormalReelPuzzleSymbol::PlayBonusAnim() {
    Node* effect = BonusBetEffect();
    if (!effect)
        co_return;
    Animator& animator = *effect->GetBelow<Animator>();
    animator.Play("Boom");
    co_await animator.NextEvent("OnAnimationEnd");
}
