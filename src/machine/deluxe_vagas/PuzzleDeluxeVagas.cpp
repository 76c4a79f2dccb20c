/*
 * Plays a bonus game that mixes free spins on the machine's reels with respins on a grid of its
 * own. Play walks through the game's rounds by _resultIndex: Round reads the current one, and
 * FreeSpin and Respin each move the index on by one when theirs has been shown, so the loop ends
 * when Round gives null. A series of respins hides the reels, shows the grid, and closes by paying
 * the held symbols one by one in OnPost. Init has to run before Play, because it links OnPost to
 * the grid; Play then sets the game and the machine that the other methods use.
 */
#include "machine/deluxe_vagas/PuzzleDeluxeVagas.h"

#include "core/features/CoreDeluxeVagas.h"
#include "core/features/M81Utility.h"
#include "engine/animation/Animator.h"
#include "engine/core/Node.h"
#include "engine/core/World.h"
#include "engine/particles/ParticleSystem.h"
#include "engine/view/Text.h"
#include "machine/GameData.h"
#include "machine/PuzzleMachine.h"
#include "machine/bonus_views/PuzzleTapBoxPlayBoard.h"
#include "machine/deluxe_vagas/M81MachineDirector.h"
#include "machine/presentation/BackgroundEffects.h"
#include "machine/presentation/FreeSpinController.h"
#include "machine/presentation/PuzzleEffect.h"
#include "machine/reels/PuzzleReel.h"
#include "machine/symbols/PuzzleReelFrame.h"
#include "ui/audio/AudioManager.h"
#include "utility/StringUtility.h"

#include <algorithm>
#include <ranges>

using namespace engine;

COMPONENT_TYPE(
    PuzzleDeluxeVagas,
    FIELD(_grid),
    FIELD(_respinBehaviour),
    FIELD(_playBoard),
    FIELD(_spinTimesEffect),
    FIELD(_heldCount),
    FIELD(_freeSpins),
    FIELD(_freeSpinSign),
    FIELD(_freeSpinPostTimes))

namespace {

// Seconds.
constexpr float kBetweenRespins = 1, kBeforeSettle = 0.6f, kShowSum = 1.8f;
constexpr float kFullReels = 1.5f, kWin = 4, kReadSum = 1, kLoss = 2;

MachineController& Controller() {
    return MachineController::Instance();
}

const BasicConfig& Settings() {
    return Controller().BasicConfig();
}

// Or until the player asks for it, now that he sees what the last one has brought.
Step WaitForNextSpin(float seconds) {
    // Cleared first, so that a request made before this moment doesn't end the wait at once.
    Controller().SpinData.IsUserTriggeredNextSpin = false;
    const double end = World::Current().clock.Time() + seconds;
    co_await Until([end] {
        return Controller().SpinData.IsUserTriggeredNextSpin || World::Current().clock.Time() >= end;
    });
}

} // namespace

void PuzzleDeluxeVagas::Init(PuzzleMachine& machine) {
    _grid->Init(machine);
    _grid->posted.Add(this, &PuzzleDeluxeVagas::OnPost);
}

// The answer follows _resultIndex, so the same call gives another round after each increment.
const DeluxeVagasRoundResult* PuzzleDeluxeVagas::Round() const {
    return _game->GetDeluxeVagasRoundResult(_resultIndex);
}

// Also false when no round is left, which ends a series of respins that closes the game.
bool PuzzleDeluxeVagas::IsRespin() const {
    return Round() && Round()->SpinType == DeluxeVagasSpinType::ReSpin;
}

Step PuzzleDeluxeVagas::Play(CoreSmallGameBase* core, std::uint64_t, Ref<PuzzleMachine> machine) {
    // The cast isn't checked: the caller has to pass the game that belongs to this view.
    _game = static_cast<const CoreDeluxeVagas*>(core);
    _machine = machine;
    _resultIndex = 0;
    _freeSpins->Init();
    // The parts start hidden, and each stage switches on what it needs.
    _freeSpins->GetNode().SetActive(false);
    _respinBehaviour->GetNode().SetActive(false);
    _grid->GetNode().SetActive(false);
    GetNode().SetActive(true);
    _machine->ReelFrame().ShowTitle(false);
    _machine->Background().ShowBackgroundEffect(true);
    // Kept in a variable because the rounds will have moved on when the end is reached. A game
    // that opens with respins gets neither the opening count nor the closing summary.
    const bool beginsWithFreeSpins = !IsRespin();
    if (beginsWithFreeSpins)
        co_await StartFreeSpins(Round()->TotalCount);
    // FreeSpin uses up one round, PlayRespins as many respins as follow each other. With the
    // rounds free, respin, respin, free the index goes from 0 to 1, then to 3, then to 4, where
    // Round is null.
    while (Round()) {
        if (IsRespin())
            co_await PlayRespins();
        else
            co_await FreeSpin(Round());
    }
    if (beginsWithFreeSpins)
        co_await ShowFreeSpinResult();
    _machine->ReelFrame().ShowTitle(true);
    _machine->Background().ShowBackgroundEffect(false);
    GetNode().SetActive(false);
}

Step PuzzleDeluxeVagas::PlayRespins() {
    _machine->EndLastSpinEffect();
    _machine->SetAllReelActive(false);
    _freeSpins->GetNode().SetActive(false);
    _grid->GetNode().SetActive(true);
    _respinBehaviour->GetNode().SetActive(true);
    co_await StartRespins();
    // The index has passed the final respin when the loop ends, so its round is remembered here
    // for Settle. Play comes here only while IsRespin is true, so the loop runs at least once and
    // last gets set.
    const DeluxeVagasRoundResult* last = nullptr;
    while (IsRespin()) {
        last = Round();
        co_await Respin(last);
    }
    co_await Settle(last);
    _respinBehaviour->GetNode().SetActive(false);
    _grid->GetNode().SetActive(false);
    _machine->SetAllReelActive(true);
}

Step PuzzleDeluxeVagas::StartRespins() {
    const std::shared_ptr<const CoreSpinResult> before = Controller().GetCurSpinResult();
    AudioManager::PlaySoundBGM(Settings().FreespinHintAudio);
    // Set before the first call of ShowLastTimes, which compares with it to find out whether
    // respins have come back.
    _lastTimes = Round()->LastCount;
    _playBoard->Begin(static_cast<std::uint64_t>(_lastTimes));
    _grid->ResetReelSymbol(*before);
    // Started without waiting, so that the symbols lock while the opening animation plays. Only
    // the animation holds up the first respin.
    Start(Lock(before, AudioType::None));
    co_await _respinBehaviour->NextEvent("OnAnimationEnd");
}

// Its cells turn to music, except for the last free one: there the machine holds its breath.
Step PuzzleDeluxeVagas::Respin(const DeluxeVagasRoundResult* round) {
    // Counts what was fixed before this spin: Cells - 1 fixed symbols leave a single cell to turn.
    const bool isLastCell = round->SpinResult->SpinInput().ReelFixedSymbols.size() + 1 == M81Utility::Cells;
    AudioManager::PlaySoundBGM(isLastCell ? AudioType::None : Settings().RespinAudio);
    if (isLastCell)
        AudioManager::PlaySound(AudioType::HypeSpin, /*loop=*/true);
    // The respin counts as used before it turns, so a LastCount of 3 is shown as 2.
    ShowLastTimes(std::max(round->LastCount - 1, 0)); // a full grid begins without any
    co_await _grid->StartRoll(round->SpinResult);
    // The hype sound loops, so it has to be ended by hand once the grid has stopped.
    AudioManager::StopSound(AudioType::HypeSpin);
    AudioManager::PlaySoundBGM(AudioType::None);
    co_await Lock(round->SpinResult, Settings().BonusBetPowerAudio);
    // From here on Round gives the next round, while the parameter still points to the one just
    // shown.
    ++_resultIndex;
    if (!IsRespin())
        co_return;
    // This is where a refill shows: if the player sees 2 and the next round has a LastCount of 3,
    // the number rises and the effect plays.
    ShowLastTimes(Round()->LastCount);
    co_await Seconds(kBetweenRespins);
}

Step PuzzleDeluxeVagas::Lock(std::shared_ptr<const CoreSpinResult> result, AudioType sound) {
    // join strings the lists of all reels together, so the whole grid is counted in one go. The
    // number comes from the result each time, and no running total has to be kept.
    const auto held =
        std::ranges::count_if(std::views::join(result->ReelSymbolList), M81Utility::IsMatchBonusOrWild);
    _heldCount->text = std::to_string(held);
    co_await _grid->GenerateDecorators(result, sound);
}

void PuzzleDeluxeVagas::ShowLastTimes(int left) {
    _playBoard->SetBeside(static_cast<std::uint64_t>(left));
    // exchange stores the new number and hands back the old one for the comparison. Going from 2
    // to 1 is quiet, going from 1 to 3 plays the effect.
    if (left > std::exchange(_lastTimes, left)) // all respins are back
        _spinTimesEffect->Play();
}

// All that are held pay, one after the other.
Step PuzzleDeluxeVagas::Settle(const DeluxeVagasRoundResult* last) {
    // Turned around so that OnPost can take the next win cheaply from the end: HeldWins of 5, 10,
    // 20 are stored as 20, 10, 5, and 5 is paid first.
    _wins.assign(last->HeldWins.rbegin(), last->HeldWins.rend());
    _paid = 0;
    co_await Seconds(kBeforeSettle);
    _respinBehaviour->SetTrigger("Settle");
    // _wins and _paid must be ready before this, since OnPost uses them for each symbol that the
    // grid reports.
    co_await _grid->PlayPost();
    AudioManager::PlaySound(Settings().FreeSpinEnd);
    // The player's win is raised once, by the whole WinAmount. OnPost changes only what the board
    // shows.
    Controller().AddWinAmountForIndieGame(
        last->SpinResult->WinAmount, SmallGameMomentType::Front, /*numberChange=*/true);
    co_await Seconds(kShowSum);
}

void PuzzleDeluxeVagas::OnPost(Node& decorator) {
    // Needs a win that is still left, as back and pop_back aren't allowed on an empty vector. The
    // board gets the sum so far: wins of 5, 10 and 20 show as 5, 15 and 35.
    _paid += _wins.back();
    _wins.pop_back();
    _playBoard->Add(decorator, StringUtility::FormatNumberStringWithComma(_paid));
}

Step PuzzleDeluxeVagas::StartFreeSpins(int count) {
    AudioManager::PlaySoundBGM(Settings().FreespinHintAudio);
    _freeSpins->GetNode().SetActive(true);
    co_await _freeSpins->SetTotalCount(count);
}

Step PuzzleDeluxeVagas::FreeSpin(const DeluxeVagasRoundResult* round) {
    _machine->EndLastSpinEffect(); // a banner may bring back the machine's music
    AudioManager::PlaySoundBGM(Settings().FreespinBGM);
    _freeSpins->GetNode().SetActive(true);
    _freeSpinSign->SetActive(true);
    co_await _freeSpins->SetCurrentAndTotalCount(round->SpinedTimes - 1, round->TotalCount);
    co_await _machine->SpinFreely(round->SpinResult);
    co_await ShowFreeSpinWin(round->SpinResult);
    // Moved on only now, because ShowFreeSpinWin still reads the TotalCount of this round.
    ++_resultIndex;
}

Step PuzzleDeluxeVagas::ShowFreeSpinWin(std::shared_ptr<CoreSpinResult> result) {
    if (result->WinAmount > 0)
        Controller().GameData().AddWinOfSpin(*result);
    // A spin with full bonus reels announces its extra free spins instead of showing its win,
    // which has already been added above. A TotalCount of 10 and 5 more bring the counter to 15.
    const auto rows = CoreDeluxeVagas::GetFullBonusReelSymbol(*result);
    if (!rows.empty()) {
        AudioManager::PlaySound(Settings().FreespinAdditionAudio);
        _machine->Effect().StartWinEffect(rows);
        co_await Seconds(kFullReels);
        _machine->EndLastSpinEffect();
        co_await _freeSpins->SetTotalCount(Round()->TotalCount + CoreDeluxeVagas::GetFreeSpinTimes(*result));
    } else if (result->WinAmount > 0) {
        _machine->SmallGameSettle(result);
        // Under a special win effect the player can't cut the wait short. It lasts at least 4
        // seconds: a post-spin time of 2 gives max(4, 3) = 4, one of 5 gives 6.
        if (_machine->Effect().IsShowingSpecialWinEffect())
            co_await Seconds(std::max(kWin, Controller().SpinData.GetPostSpinWaitTime() + kReadSum));
        else
            co_await WaitForNextSpin(kWin);
    } else {
        co_await WaitForNextSpin(kLoss);
    }
}

Step PuzzleDeluxeVagas::ShowFreeSpinResult() {
    _machine->EndLastSpinEffect();
    AudioManager::PlaySoundBGM(AudioType::None);
    _freeSpinPostTimes->text = std::to_string(_game->TotalFreeSpinTimes()) + " FREE SPINS";
    // A series of respins hides the counter, so it is switched on again for its closing effect.
    _freeSpins->GetNode().SetActive(true);
    co_await _freeSpins->PlayEndFreespinEffect(Controller().GameData().WinAmount());
}
