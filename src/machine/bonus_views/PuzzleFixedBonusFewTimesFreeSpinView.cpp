/*
 * Plays a short run of spins when the core's state is BonusFewTimesRespin, and leaves every other
 * state to the base class. PlayFreeSpins goes through a list of results that the core already
 * holds: before each spin it holds the reels, then it spins and adds a win to the board. At the
 * end the whole win is counted up before the view leaves.
 */
#include "machine/bonus_views/PuzzleFixedBonusFewTimesFreeSpinView.h"

#include "core/features/CoreFixedBonusRespin.h"
#include "core/spin/SmallGameConfigs.h"
#include "engine/animation/Animator.h"
#include "engine/core/Node.h"
#include "machine/PuzzleMachine.h"
#include "machine/bonus_views/PuzzleTapBoxPlayBoard.h"
#include "machine/reels/PuzzleReel.h"
#include "ui/audio/AudioManager.h"
#include "ui/widgets/NumberTickHandler.h"
#include "utility/StringUtility.h"

using namespace engine;

COMPONENT_TYPE(
    PuzzleFixedBonusFewTimesFreeSpinView,
    FIELD(_moveAnimator),
    FIELD(_settleAnim),
    FIELD(_playBoard),
    FIELD(_winAmountText))

namespace {

constexpr float kBetweenJackpots = 0.12f, kHoldJackpots = 0.5f, kCount = 1.6f; // seconds

} // namespace

Step PuzzleFixedBonusFewTimesFreeSpinView::Play(
    CoreSmallGameBase* core, std::uint64_t bet, Ref<PuzzleMachine> machine) {
    const bool hasFreeSpins = core->SmallGameState == SmallGameState::BonusFewTimesRespin;
    // Both nodes are set on each call, so neither shows what an earlier game left behind. The
    // settle node stays hidden until Settle.
    _moveAnimator->GetNode().SetActive(hasFreeSpins);
    _settleAnim->GetNode().SetActive(false);
    if (hasFreeSpins)
        co_await PlayFreeSpins(core, machine);
    else
        co_await PuzzleFixedBonusReSpinView::Play(core, bet, machine);
}

Step PuzzleFixedBonusFewTimesFreeSpinView::PlayFreeSpins(
    const CoreSmallGameBase* core, Ref<PuzzleMachine> machine) {
    const auto& spins = static_cast<const CoreHoldAndRespin*>(core)->SpinResultList();
    // Begins one higher than the first spin's count, since the loop sets that count just before
    // spinning: with LastSpinTimes at 4 the board starts at 5 and then goes to 4. The list must
    // not be empty.
    _playBoard->Begin(static_cast<std::uint64_t>(spins.front().LastSpinTimes + 1));
    Enter(machine, core->SmallGameState);
    AudioManager::PlaySound(AudioType::M70_EnterFewTimesBonusRespin);
    co_await _moveAnimator->NextEvent("OnAnimationEnd");
    const RepidHitPuzzleSpinResult* before = nullptr;
    for (const RepidHitPuzzleSpinResult& spin : spins) {
        // A spin that follows one marked IsRespin belongs to it, so the count beside the board
        // stays as it is and the reels are held in another way.
        if (before && before->IsRespin) {
            co_await HoldForRespin(before);
        } else {
            _playBoard->SetBeside(static_cast<std::uint64_t>(spin.LastSpinTimes));
            co_await HoldJackpots();
        }
        co_await Spin(&spin);
        if (spin.Result->WinAmount > 0)
            _playBoard->Add(GetNode(), StringUtility::FormatNumberStringWithComma(WinAmount()));
        before = &spin;
    }
    co_await Settle();
    Leave();
}

Step PuzzleFixedBonusFewTimesFreeSpinView::HoldJackpots() {
    Machine().EndLastSpinEffect();
    // The reels light up in turn, not together. Five of them would take 5 x 0.12 + 0.5 = 1.1
    // seconds with the hold after them.
    for (const auto& reel : Machine().ReelList()) {
        reel->ShowReelSymbolEffect(0, SymbolType::Jackpot, /*hasBorder=*/true, "Land");
        AudioManager::PlaySound(AudioType::M70_MidReelBonus);
        co_await Seconds(kBetweenJackpots);
    }
    co_await Seconds(kHoldJackpots);
}

Step PuzzleFixedBonusFewTimesFreeSpinView::Settle() {
    Machine().EndLastSpinEffect();
    _settleAnim->GetNode().SetActive(true);
    AudioManager::PlaySound(AudioType::CreditsRollUp);
    // The count runs beside the clip, and the clip's end is what the step waits for. A kCount
    // longer than the clip would let the view leave before the full sum is shown.
    _winAmountText->StartTick(0, WinAmount(), kCount);
    co_await _settleAnim->NextEvent("OnAnimationEnd");
}
