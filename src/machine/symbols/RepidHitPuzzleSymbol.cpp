/*
 * Adds sounds, tips and a jackpot animation to the base symbol. BeforeStartSpin and Settle run
 * PlayTip as a step and keep its handle in _tip, which is how IsPlayingAnimation knows that a tip
 * still runs. ShowWin plays its clip directly and leaves _tip alone.
 */
#include "machine/symbols/RepidHitPuzzleSymbol.h"

#include "core/spin/CoreSpinResult.h"
#include "engine/animation/Animator.h"
#include "engine/core/Node.h"
#include "ui/audio/AudioManager.h"

using namespace engine;

COMPONENT_TYPE(RepidHitPuzzleSymbol)

void RepidHitPuzzleSymbol::BonusEmphasize(int reelIndex) {
    PuzzleSymbolBase::BonusEmphasize(reelIndex);
    if (!IsMidSymbol() || _puzzleSpinResult) // once for the reel; a bonus game has sounds of its own
        return;
    AudioManager::PlaySound(
        reelIndex == 0       ? AudioType::M70_LeftReelBonus
            : reelIndex == 1 ? AudioType::M70_MidReelBonus
                             : AudioType::M70_RightReelBonus);
}

bool RepidHitPuzzleSymbol::IsJackpotElement() const {
    const SymbolType type = ShownSymbol().symbolType;
    return type == SymbolType::BonusRespin || type == SymbolType::Bonus || type == SymbolType::Jackpot;
}

void RepidHitPuzzleSymbol::BeforeStartSpin(SmallGameState) {
    // Narrower than Settle: only BonusRespin gets the reminder, while Settle also takes Bonus and
    // Jackpot.
    if (IsAreaSymbol() && ShownSymbol().symbolType == SymbolType::BonusRespin)
        _tip = Start(PlayTip("RemindTip"));
}

void RepidHitPuzzleSymbol::Settle(SmallGameState) {
    if (IsAreaSymbol() && IsJackpotElement())
        _tip = Start(PlayTip("Play"));
}

// The clip comes by value, so the coroutine owns its copy for as long as it lives.
Step RepidHitPuzzleSymbol::PlayTip(std::string clip) {
    ShowWinEffect(true);
    // Without an animator nothing is awaited, and the effect goes off again at once.
    if (Animator* animator = GetWinAnimator()) {
        animator->Play(clip);
        co_await animator->NextEvent("OnAnimationEnd");
    }
    ShowWinEffect(false);
}

// The jackpot is the second win of a spin.
void RepidHitPuzzleSymbol::ShowWin(WinType type, bool shouldRespin) {
    PuzzleSymbolBase::ShowWin(type, shouldRespin);
    const CoreMultiLineCheckResult* lines = _coreSpinResult->MultiLineCheckResult.get();
    // With WinTypes {A, B} only the call for B passes. The size check comes first, so a single win
    // is never indexed past its end.
    const bool isJackpot = lines && lines->WinTypes.size() >= 2 && lines->WinTypes[1] == type;
    if (Animator* animator = GetWinAnimator(); animator && isJackpot && IsJackpotElement())
        animator->Play("Play");
}
