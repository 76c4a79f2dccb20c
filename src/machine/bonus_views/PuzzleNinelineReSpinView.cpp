/*
 * Replays a finished respin game on the machine's own reels. Enter reads the held bonuses from the
 * triggering spin and sets up the counter; then each recorded respin goes through Spin, which
 * turns the reels, and ShowRespin, which takes over what has landed. Settle adds up the prize reel
 * by reel, and Leave undoes the changes to the stage. The shared state is _ratios, one entry for
 * each reel: above 0 the reel is held, and HeldReels derives from it which reels light up, flash
 * and pay.
 */
#include "machine/bonus_views/PuzzleNinelineReSpinView.h"

#include "core/features/CoreNinelineReSpin.h"
#include "core/spin/CoreMachine.h"
#include "core/spin/SmallGameConfigs.h"
#include "engine/animation/Animator.h"
#include "engine/core/Node.h"
#include "engine/particles/ParticleSystem.h"
#include "events/MachineEvents.h"
#include "framework/TovrelEventManager.h"
#include "machine/PuzzleMachine.h"
#include "machine/bonus_views/PuzzleTapBoxPlayBoard.h"
#include "machine/reels/PuzzleReel.h"
#include "machine/symbols/NinelineReSpinPuzzleSymbol.h"
#include "machine/symbols/PuzzleReelFrame.h"
#include "ui/audio/AudioManager.h"
#include "utility/MathUtility.h"
#include "utility/StringUtility.h"

using namespace engine;

COMPONENT_TYPE(
    PuzzleNinelineReSpinView,
    FIELD(_moveAnimator),
    FIELD(_cells),
    FIELD(_borderEffect),
    FIELD(_spinTimesEffect),
    FIELD(_playBoard),
    FIELD(_startSound),
    FIELD(_spinSound),
    FIELD(_bonusSound),
    FIELD(_resetSound),
    FIELD(_doubleSound),
    FIELD(_settleSound),
    FIELD(_music))

namespace {

constexpr SmallGameState kState = SmallGameState::NinelineReSpin;

// Seconds.
constexpr float kBetweenBonus = 0.14f;
constexpr float kAfterBlanks = 0.35f, kAfterBonus = 0.9f;
constexpr float kBeforeDoubling = 0.5f, kDoubling = 0.4f, kAfterDoubling = 0.9f;
constexpr float kBeforeSettle = 0.6f, kSettle = 0.45f, kShowSum = 1.4f;
constexpr float kFade = 0.3f;

constexpr float kQuietMusic = 0.25f; // while the last free reel turns

MachineController& Controller() {
    return MachineController::Instance();
}

void Raise(const auto& event) {
    TovrelEventManager::instance().Raise(event);
}

} // namespace

Step PuzzleNinelineReSpinView::Play(CoreSmallGameBase* core, std::uint64_t bet, Ref<PuzzleMachine> machine) {
    // Kept as a plain pointer and read through all respins, so the game has to outlive this
    // coroutine.
    _game = static_cast<const CoreNinelineReSpin*>(core);
    _betAmount = bet;
    _machine = machine;
    Enter();
    for (const int reel : HeldReels()) {
        ShowBonus(reel);
        co_await Seconds(kBetweenBonus);
    }
    co_await _moveAnimator->NextEvent("OnAnimationEnd");
    AudioManager::PlaySoundBGM(_music);
    for (const NinelineSpinResult& respin : _game->GameResult()) {
        co_await Spin(&respin);
        co_await ShowRespin(&respin);
    }
    co_await Settle();
    AudioManager::PlaySoundBGM(AudioType::None);
    Leave();
}

void PuzzleNinelineReSpinView::Enter() {
    // Filled before anything else, because the event for the reel groups below and the first loop
    // in Play both ask HeldReels. The index in the symbol list serves as the number of the reel,
    // so the list must have one symbol for each.
    _ratios.clear();
    for (const CoreSymbol& symbol : Controller().GetCurSpinResult()->SymbolList)
        _ratios.push_back(symbol.Data->symbolType == SymbolType::BonusBet ? symbol.BetRatio : 0);
    Controller().SpinData.IsUserForcedHalt = false; // that was the spin before
    AudioManager::PlaySoundBGM(AudioType::None);
    AudioManager::PlaySound(_startSound);
    _machine->SpinManager().DoStateIn(kState);
    _machine->ReelFrame().ShowTitle(false);
    _borderEffect->SetActive(false);
    _lastSpinTimes =
        Controller().MachineConfig().GetSmallGameConfig<NinelineReSpinConfig>(kState)->ReSpinCount;
    _playBoard->Begin(_lastSpinTimes);
    Raise(BackgroundShowEffectEvent{true});
    Raise(ReelBackGroupEffectEvent{HeldReels()});
    GetNode().SetActive(true);
}

// The counterpart of Enter: each state, title and event set there is taken back here.
void PuzzleNinelineReSpinView::Leave() {
    GetNode().SetActive(false);
    _machine->SpinManager().DoStateOut(kState);
    _machine->ReelFrame().ShowTitle(true);
    Raise(BackgroundShowEffectEvent{false});
    Raise(ReelBackGroupEffectEvent{});
}

Step PuzzleNinelineReSpinView::Spin(const NinelineSpinResult* respin) {
    // With one free reel left, the music drops to a quarter while it turns, and returns to full
    // volume once it has stopped.
    const bool isLastReel = respin->NeedReelCount == 1;
    if (isLastReel)
        AudioManager::FadeBackGroundMusicVolumeToTarget(kQuietMusic, kFade);
    AudioManager::PlaySound(_spinSound, /*loop=*/true);
    // The counter goes down as the reels start: with 3 respins the first one already shows 2.
    _playBoard->SetBeside(--_lastSpinTimes);
    const std::shared_ptr<CoreSpinResult> result = _game->Roll(*Controller().CoreMachine(), *respin);
    // The result becomes the current one before the reels start, so that both agree while they
    // turn. The reels also get their own copy of the respin.
    Controller().SetCoreSpinResult(result);
    _machine->SpinManager().StartNinelineReSpinReels(
        result, std::make_shared<NinelineSpinResult>(*respin), _lastSpinTimes);
    co_await Until([this] { return _machine->AreReelsStopped(); });
    AudioManager::StopSound(_spinSound);
    if (isLastReel)
        AudioManager::FadeBackGroundMusicVolumeToTarget(1, kFade);
}

// What has landed counts only now. Then the counter jumps back, and at times all ratios are multiplied.
Step PuzzleNinelineReSpinView::ShowRespin(const NinelineSpinResult* respin) {
    bool isDoubled = false;
    for (int reel = 0; reel < std::ssize(_ratios); ++reel) {
        const float ratio = respin->ReelResultDic[reel].BetRatio;
        // Only a reel that was held before can reveal a doubling; a new bonus just goes from 0 to
        // its ratio. From 2, 0, 5 to 2, 3, 5 nothing is doubled, from 2, 0, 5 to 4, 3, 10 it is.
        // The comparison is exact, so an untouched ratio has to come back as the same float.
        isDoubled |= _ratios[reel] > 0 && ratio != _ratios[reel];
        _ratios[reel] = ratio;
    }
    // Raised after the ratios are updated, so the reels that have just been filled are lit as
    // well.
    Raise(ReelBackGroupEffectEvent{HeldReels()});
    _borderEffect->SetActive(!respin->StopIndex.empty());
    for (const int reel : respin->StopIndex)
        ShowBonus(reel);
    // Comes before the doubling, so the player sees the respins return first.
    ResetLastSpinTime(respin->LastSpinTimes);
    co_await Seconds(respin->StopIndex.empty() ? kAfterBlanks : kAfterBonus);
    if (isDoubled)
        co_await ShowDoubling(respin->SeveralIndex);
    _borderEffect->SetActive(false);
}

void PuzzleNinelineReSpinView::ShowBonus(int reel) {
    GetPuzzleSymbol(reel).PlayBonusBetAnim("BonusShow");
    _cells[reel]->SetTrigger("Land");
    AudioManager::PlaySound(_bonusSound);
}

// The symbol that multiplies has landed on a free reel, or there is none left for it.
Step PuzzleNinelineReSpinView::ShowDoubling(int severalIndex) {
    // A negative index means that no symbol is there to be played, and the flash follows at once.
    if (severalIndex >= 0) {
        GetPuzzleSymbol(severalIndex).PlayBonusBetAnim("BonusBetSeveralOff");
        _cells[severalIndex]->SetTrigger("Land");
        co_await Seconds(kBeforeDoubling);
    }
    AudioManager::PlaySound(_doubleSound);
    // The ratios are already those of this respin, so bonuses that have just landed flash with the
    // others.
    for (const int reel : HeldReels()) {
        GetPuzzleSymbol(reel).PlayBonusBetAnim("DoubleBonusShow");
        _cells[reel]->SetTrigger("Double");
    }
    co_await Seconds(kDoubling);
    // The numbers on the symbols are refreshed only 0.4 seconds into the flash, so the old ones
    // stay visible until then.
    for (const int reel : HeldReels())
        GetPuzzleSymbol(reel).RefreshBonus();
    co_await Seconds(kAfterDoubling);
}

void PuzzleNinelineReSpinView::ResetLastSpinTime(int left) {
    // Only a rise counts as a reset. If the counter stands at 2 after the spin and the respin
    // reports 3, it jumps back with effect and sound; if it reports 2, nothing happens.
    if (left <= _lastSpinTimes)
        return;
    _lastSpinTimes = left;
    _playBoard->SetBeside(left);
    _spinTimesEffect->Play();
    AudioManager::PlaySound(_resetSound);
}

Step PuzzleNinelineReSpinView::Settle() {
    co_await Seconds(kBeforeSettle);
    _moveAnimator->SetTrigger("Settle");
    std::uint64_t total = 0;
    for (const int reel : HeldReels()) {
        _machine->SpinManager().DoSettle(reel, kState);
        _cells[reel]->SetTrigger("Settle");
        // Each event carries the sum before and after its reel. If two reels pay 200 and 500, the
        // display goes from 0 to 200 and then from 200 to 700.
        const std::uint64_t before = total;
        total += MathUtility::ScaleCredits(_betAmount, _ratios[reel]);
        Raise(NumberChangeEvent{NumberChangeEventType::Type_WinAmount, before, total, Controller().Name()});
        _playBoard->Add(_cells[reel]->GetNode(), StringUtility::FormatNumberStringWithComma(total));
        AudioManager::PlaySound(_settleSound);
        co_await Seconds(kSettle);
    }
    co_await Seconds(kShowSum);
}

std::vector<int> PuzzleNinelineReSpinView::HeldReels() const {
    std::vector<int> reels;
    for (int reel = 0; reel < std::ssize(_ratios); ++reel) {
        if (_ratios[reel] > 0)
            reels.push_back(reel);
    }
    return reels;
}

NinelineReSpinPuzzleSymbol& PuzzleNinelineReSpinView::GetPuzzleSymbol(int reel) const {
    // The cast is unchecked: it holds only while the middle symbol of each reel asked for is of
    // this type.
    return static_cast<NinelineReSpinPuzzleSymbol&>(_machine->ReelList()[reel]->GetOffsetMidAreaSymbol(0));
}
