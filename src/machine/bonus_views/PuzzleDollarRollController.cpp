/*
 * Plays a bonus in which ladders of bills are offered one after the other, and pays the one that
 * is taken or else the last. Play is one long step that shows an offer on the play board, opens
 * the buttons and sleeps until an answer stands in _choice. The button operations do no more than
 * set that answer and block the buttons again. Collect then shows the sum, closes the place and
 * hands over the win.
 */
#include "machine/bonus_views/PuzzleDollarRollController.h"

#include "core/features/CoreDollarRoll.h"
#include "engine/animation/Animator.h"
#include "engine/core/Node.h"
#include "engine/view/Button.h"
#include "engine/view/Text.h"
#include "machine/MachineController.h"
#include "machine/PuzzleMachine.h"
#include "machine/bonus_views/PuzzleDollarRollPlayBoard.h"
#include "machine/bonus_views/PuzzleTapBoxResultBoard.h"
#include "sdk/analytics/AnalysisManager.h"
#include "ui/audio/AudioManager.h"

using namespace engine;

COMPONENT_TYPE(
    PuzzleDollarRollController,
    FIELD(_playBoard),
    FIELD(_animator),
    FIELD(_tryAgainButton),
    FIELD(_takeOfferButton),
    FIELD(_tryAgainFlash),
    FIELD(_takeOfferFlash),
    FIELD(_resultBoard),
    OPERATION(TryAgain),
    OPERATION(TakeOffer),
    CLIP_EVENT(MoveInEnd),
    CLIP_EVENT(MoveOutEnd))

namespace {

constexpr double kFlash = 0.5, kTakeOffer = 0.4;

} // namespace

Step PuzzleDollarRollController::Play(CoreSmallGameBase* core, std::uint64_t bet, Ref<PuzzleMachine>) {
    const auto* ladders = static_cast<const CoreDollarRoll*>(core);
    // The factor goes into bet at once, so that the board, the result and the win all reckon with
    // the same number. A bet of 100 with a factor of 3 goes on as 300, under the label "BET PER
    // LINE x 3".
    const std::uint64_t factor = ladders->BetFactor();
    bet *= factor;
    std::string betName = "BET PER LINE";
    if (factor > 1)
        betName += " x " + std::to_string(factor);
    _resultBoard->betName->text = betName;
    GetNode().SetActive(true);
    BlockButtons();
    _playBoard->Enter(bet, betName);
    co_await _animator->NextEvent("MoveInEnd");
    AudioManager::StopSound(AudioType::M56_Bonus);
    co_await _playBoard->Flash();

    DollarRollResult ladder = ladders->TryRollBet();
    co_await _playBoard->ShowOffer(1, ladder.Bets);
    // The player is asked before a roll, not after it, so there are at most kMostRolls - 1
    // questions.
    for (int offer = 2; offer <= CoreDollarRoll::kMostRolls; ++offer) {
        LetChoose();
        co_await Until([this] { return _choice != Choice::None; });
        if (_choice == Choice::TakeOffer)
            break;
        co_await _playBoard->TryAgain();
        ladder = ladders->TryRollBet();
        co_await _playBoard->ShowOffer(offer, ladder.Bets);
    }
    // After the last roll _choice still says TryAgain. This call answers as a tap would, with the
    // same sound.
    if (_choice != Choice::TakeOffer)
        TakeOffer(); // the last one is not asked for
    co_await Collect(CoreDollarRoll::TakeOffer(ladder), bet);
}

void PuzzleDollarRollController::LetChoose() {
    // The last answer has to go first, or the wait in Play would end at once with it.
    _choice = Choice::None;
    _tryAgainButton->interactable = _takeOfferButton->interactable = true;
    _flash = Start(FlashButtons());
    AudioManager::PlaySound(AudioType::M56_EndBGM);
}

void PuzzleDollarRollController::Answer(Choice choice) {
    _choice = choice;
    // The first tap counts: with both buttons blocked, a second one can't change the answer before
    // Play reads it.
    BlockButtons();
    AudioManager::StopSound(AudioType::M56_EndBGM);
    AudioManager::PlaySound(AudioType::M56_TryAgain);
}

void PuzzleDollarRollController::BlockButtons() {
    _tryAgainButton->interactable = _takeOfferButton->interactable = false;
    _flash.Stop();
    _tryAgainFlash->SetActive(false);
    _takeOfferFlash->SetActive(false);
}

Step PuzzleDollarRollController::FlashButtons() {
    // It has no end of its own and runs until BlockButtons stops it. That can happen with either
    // light on, so both are put out there.
    for (bool isOffer = true;; isOffer = !isOffer) {
        _takeOfferFlash->SetActive(isOffer);
        _tryAgainFlash->SetActive(!isOffer);
        co_await Seconds(kFlash);
    }
}

// The sum is shown, the place changes back, and the prize joins what the round has won.
Step PuzzleDollarRollController::Collect(std::uint64_t offer, std::uint64_t bet) {
    const std::uint64_t win = offer * bet;
    co_await Seconds(kTakeOffer);
    AudioManager::PlaySound(AudioType::M56_TakeOffer);
    co_await _resultBoard->Show(bet, std::to_string(offer), win);
    _animator->SetTrigger("Out");
    co_await _animator->NextEvent("MoveOutEnd");
    _resultBoard->Hide();
    GetNode().SetActive(false);
    MachineController::Instance().AddWinAmountForIndieGame(
        win, SmallGameMomentType::Front, /*numberChange=*/true);
    AnalysisManager::Instance().SendLookupGame("DollarRoll", win, "");
}
