/*
 * Plays back a game whose rounds the core has already drawn; nothing here decides a result. Play
 * takes one of two paths, a run of free spins or a single series of tower rounds, and ShowWin
 * joins them, since a free spin can bring a series of its own. Both paths book their wins through
 * Pay, which also keeps the sum shown after the free spins. The steps await one another and pass
 * on pointers into the core game, which therefore has to outlive Play.
 */
#include "machine/bonus_views/PuzzleDemonHunter.h"

#include "core/spin/CoreMachine.h"
#include "core/spin/CoreUtility.h"
#include "engine/animation/Animator.h"
#include "engine/animation/Tween.h"
#include "engine/core/Node.h"
#include "engine/view/Text.h"
#include "events/MachineEvents.h"
#include "framework/TovrelEventManager.h"
#include "machine/GameData.h"
#include "machine/PuzzleConfig.h"
#include "machine/bonus_views/DemonHunterCage.h"
#include "machine/bonus_views/PuzzleDemonHunterExtraReel.h"
#include "machine/presentation/MachineBarBase.h"
#include "machine/presentation/PuzzleEffect.h"
#include "machine/reels/PuzzleReel.h"
#include "machine/skins/PuzzleMachineThemeSkin.h"
#include "machine/symbols/DemonHunterPuzzleSymbol.h"
#include "machine/symbols/PuzzleReelFrameTheme.h"
#include "ui/audio/AudioManager.h"
#include "ui/effects/ObjectCurveMovement.h"
#include "ui/widgets/NumberTickHandler.h"

using namespace engine;

COMPONENT_TYPE(
    PuzzleDemonHunter,
    FIELD(FreeSpinStartObject),
    FIELD(FreeSpinStartTimes),
    FIELD(FreeSpinSpiningObject),
    FIELD(FreeSpinSpiningLastTimes),
    FIELD(FreeSpinSpingAnim),
    FIELD(FreeSpinAddStep),
    FIELD(AddstepNumber),
    FIELD(FreeSpinPostAnim),
    FIELD(FreeSpinWinTickHandler),
    FIELD(ExtraReelExtraSpin),
    FIELD(_customMove),
    FIELD(_cage),
    FIELD(_bolt),
    FIELD(_extraReel))

namespace {

// Seconds.
constexpr float kAfterBonus = 0.5f;
constexpr float kWin = 3, kReadSum = 1, kAfterBlanks = 1;
constexpr float kShot = 0.35f, kBetweenTurns = 0.5f;
constexpr float kCount = 2;
constexpr float kFade = 0.3f;

constexpr float kQuietMusic = 0.25f; // while the tower turns

MachineController& Controller() {
    return MachineController::Instance();
}

void Raise(const auto& event) {
    TovrelEventManager::instance().Raise(event);
}

// The row is an offset from the middle, -1 to 1 for the visible ones. The cast is unchecked, so
// the reels must hold DemonHunterPuzzleSymbol.
DemonHunterPuzzleSymbol& SymbolAt(const PuzzleReel& reel, int row) {
    return static_cast<DemonHunterPuzzleSymbol&>(reel.GetOffsetMidAreaSymbol(row));
}

// Points to what stands on the reels now, three symbols for each reel. CelebrateBonus gathers them
// anew for each step instead of keeping them across a wait.
std::vector<DemonHunterPuzzleSymbol*> VisibleSymbols(const PuzzleMachine& machine) {
    std::vector<DemonHunterPuzzleSymbol*> symbols;
    for (const auto& reel : machine.ReelList()) {
        for (const int row : {-1, 0, 1})
            symbols.push_back(&SymbolAt(*reel, row));
    }
    return symbols;
}

// Goes line by line, then reel by reel, so the front element is the first wild of the first line
// that has one. A wild shared by two lines is listed twice. The lines come from the controller's
// current spin result, not from a round of the tower.
std::vector<DemonHunterPuzzleSymbol*> WildsOnWinningLines(const PuzzleMachine& machine) {
    const CoreSpinResult& result = *Controller().GetCurSpinResult();
    std::vector<DemonHunterPuzzleSymbol*> wilds;
    for (const MultiLineMatchInfo& line : result.MultiLineCheckResult->PayoutInfos()) {
        for (const auto& reel : machine.ReelList()) {
            const int i = reel->ReelIndex();
            // A wild on a reel that the line does not count as matched is left out, even if it
            // lies on the payline.
            if (!line.MatchFlags[i])
                continue;
            for (const int row : line.ReelPayline[i]) {
                if (CoreUtility::IsSymbolMatch(result.GetStopSymbol(i, row), SymbolType::Wild))
                    wilds.push_back(&SymbolAt(*reel, row));
            }
        }
    }
    return wilds;
}

} // namespace

void PuzzleDemonHunter::Init(PuzzleMachine& machine) {
    auto& skin = dynamic_cast<PuzzleMachineThemeSkin&>(machine); // which alone has room for a tower
    GetNode().SetParent(skin.UpSmallGameParent);
    // The tower gets a parent of its own, so that Play can switch this node on and off and leave
    // it standing.
    _extraReel->GetNode().SetParent(skin.DownSmallGameParent);
    _extraReel->InitExtraReel(machine);
    // AddFreeSpins waits until the badge is inactive, so this callback is what lets it go on.
    _customMove->Callback.Add(this, [this] { FreeSpinAddStep->GetNode().SetActive(false); });
}

Step PuzzleDemonHunter::Play(CoreSmallGameBase* core, std::uint64_t, Ref<PuzzleMachine> machine) {
    // Unchecked as well: the view must be given a CoreDemonHunter.
    _coreDemonHunter = static_cast<const CoreDemonHunter*>(core);
    _machine = machine;
    _winAmount = 0;
    Controller().SpinData.IsUserForcedHalt = false; // that was the spin before
    GetNode().SetActive(true);
    if (_coreDemonHunter->SpinType() == DemonHunterSpinType::FreeSpin)
        co_await PlayFreeSpins();
    else
        co_await PlayExtraReel(&_coreDemonHunter->DemonHunterExtaReelResults());
    GetNode().SetActive(false);
}

Step PuzzleDemonHunter::PlayFreeSpins() {
    co_await CelebrateBonus();
    co_await StateInFreeSpin();
    // The loop takes the rounds from the core's list as it stands. Spins won on the way do not
    // lengthen it here; AddFreeSpins changes only the number on display.
    for (const DemonHunterRoundResult& round : _coreDemonHunter->DemonHunterFreeSpinResults()) {
        AudioManager::PlaySoundBGM(AudioType::M87_FreeSpinBGM); // the banner of a great win has ended it
        co_await Spin(&round);
        if (CoreDemonHunter::GetFreeSpinTimes(*round.SpinResult) > 0)
            co_await AddFreeSpins(&round);
        co_await ShowWin(&round);
        _machine->EndLastSpinEffect();
    }
    co_await SettleFreeSpinWinNumber();
    Raise(ReelBackGroupEffectEvent{});
    Raise(BackgroundShowEffectEvent{false});
}

// Those that the last spin has brought, in the dark.
Step PuzzleDemonHunter::CelebrateBonus() {
    // The wait has to cover the slowest symbol, so the longest clip counts: 0.8, 1.2 and 0 seconds
    // give 1.2.
    const auto lengthOf = [this](const std::string& clip) {
        float seconds = 0;
        for (DemonHunterPuzzleSymbol* symbol : VisibleSymbols(*_machine))
            seconds = std::max(seconds, symbol->GetBonusDuration(clip));
        return seconds;
    };
    co_await Seconds(lengthOf("start")); // with which they have landed
    Raise(DemonHunterStopBonusEffect{true});
    AudioManager::PlayOwnSound(AudioType::M87_BonusTriggerSG);
    for (DemonHunterPuzzleSymbol* symbol : VisibleSymbols(*_machine))
        symbol->PlayBonusAnim("bonuswin");
    co_await Seconds(lengthOf("bonuswin") + kAfterBonus);
    Raise(DemonHunterStopBonusEffect{false});
}

Step PuzzleDemonHunter::StateInFreeSpin() {
    // Needs at least one round in the list, as front() is read without a check.
    const int won = _coreDemonHunter->DemonHunterFreeSpinResults().front().TotalCount;
    FreeSpinStartTimes->text = std::to_string(won);
    ShowLastTimes(won);
    Raise(ReelBackGroupEffectEvent{{0, 1, 2}});
    Raise(BackgroundShowEffectEvent{true});
    AudioManager::PlayOwnSound(AudioType::M87_InFreeSpin);
    FreeSpinStartObject->GetNode().SetActive(true);
    co_await FreeSpinStartObject->NextEvent("OnAnimationEnd");
    FreeSpinStartObject->GetNode().SetActive(false);
    const auto& frame = dynamic_cast<PuzzleReelFrameTheme&>(_machine->ReelFrame());
    FreeSpinSpiningObject->SetWorldPosition(frame.ExtraPosition->WorldPosition());
    FreeSpinSpiningObject->SetActive(true);
}

Step PuzzleDemonHunter::Spin(const DemonHunterRoundResult* round) {
    // The spin about to run is already taken off: with a LastCount of 5 the display reads 4.
    ShowLastTimes(round->LastCount - 1);
    co_await _machine->SpinFreely(round->SpinResult);
}

// Their number flies to that of the spins that are left.
Step PuzzleDemonHunter::AddFreeSpins(const DemonHunterRoundResult* round) {
    const int added = CoreDemonHunter::GetFreeSpinTimes(*round->SpinResult);
    co_await CelebrateBonus();
    AddstepNumber->text = "+" + std::to_string(added);
    FreeSpinAddStep->GetNode().SetActive(true);
    AudioManager::PlayOwnSound(AudioType::M87_AddStep);
    co_await FreeSpinAddStep->NextEvent("OnAnimationEnd");
    _customMove->StartMove();
    co_await Until([this] { return !FreeSpinAddStep->GetNode().IsActive(); });
    FreeSpinSpingAnim->Play("UpdateNumber");
    // Starts from the number that Spin has shown: a LastCount of 5 and 3 new spins give 5 - 1 + 3
    // = 7. It changes only when the badge has arrived.
    ShowLastTimes(round->LastCount - 1 + added);
}

void PuzzleDemonHunter::ShowLastTimes(int count) {
    FreeSpinSpiningLastTimes->text = std::to_string(count);
}

Step PuzzleDemonHunter::ShowWin(const DemonHunterRoundResult* round) {
    const std::shared_ptr<CoreSpinResult> result = round->SpinResult;
    if (result->WinAmount == 0) {
        co_await Seconds(kAfterBlanks);
        co_return;
    }
    // SpinedTimes counts from 1 and the series from 0, so the first free spin asks for series 0.
    // An empty series means that the tower has no part in this win.
    const CoreDemonHunter::Rounds& series =
        _coreDemonHunter->DemonHunterExtaReelResultsInFreeSpin(round->SpinedTimes - 1);
    if (series.empty()) {
        _machine->SmallGameSettle(result);
        Pay(*result);
        // At least 3 seconds: a post-spin time of 1.5 makes 2.5, so 3 stands, while one of 4 makes
        // 5.
        co_await Seconds(std::max(kWin, Controller().SpinData.GetPostSpinWaitTime() + kReadSum));
        co_return;
    }
    // The spin's own win is booked before the tower starts; each round of the series then adds its
    // own in StartExtraReelRound.
    Pay(*result);
    co_await PlayExtraReel(&series);
}

// Adds to the game's data and to the view's sum together, so that the two cannot drift apart. Call
// it once for each result, as it does not notice one that was already paid.
void PuzzleDemonHunter::Pay(const CoreSpinResult& result) {
    Controller().GameData().AddWinOfSpin(result);
    _winAmount += result.WinAmount;
}

Step PuzzleDemonHunter::SettleFreeSpinWinNumber() {
    FreeSpinSpiningObject->SetActive(false);
    // Set before the panel appears, or the sum of an earlier game could show until the count
    // begins.
    FreeSpinWinTickHandler->text->text = "0";
    FreeSpinPostAnim->GetNode().SetActive(true);
    AudioManager::PlaySoundBGM(AudioType::None);
    AudioManager::PlayOwnSound(AudioType::M87_PostFreeSpin);
    FreeSpinWinTickHandler->StartTick(0, _winAmount, kCount);
    // The end of the clip ends this step, not that of the count, so a clip shorter than the 2
    // seconds of kCount would hide the number early.
    co_await FreeSpinPostAnim->NextEvent("OnAnimationEnd");
    FreeSpinPostAnim->GetNode().SetActive(false);
}

// The lines that have won stay lit, and their wilds aim at the tower.
Step PuzzleDemonHunter::PlayExtraReel(const CoreDemonHunter::Rounds* series) {
    _machine->Effect().StartWinEffectWithOutSpecialEffect(
        WinType::Normal, NormalWinType::None, /*shouldRespin=*/false, /*changeShowLine=*/false);
    co_await Seconds(Controller().PuzzleConfig->lowWinTickTime);
    AudioManager::FadeBackGroundMusicVolumeToTarget(kQuietMusic, kFade);
    for (const DemonHunterRoundResult& round : *series) {
        // Comparing addresses works because the loop takes references. The first turn needs no
        // announcement, so a series of three shows it twice.
        if (&round != &series->front()) {
            ExtraReelExtraSpin->GetNode().SetActive(true);
            co_await ExtraReelExtraSpin->NextEvent("OnAnimationEnd");
            ExtraReelExtraSpin->GetNode().SetActive(false);
        }
        co_await StartExtraReelRound(&round);
    }
    AudioManager::FadeBackGroundMusicVolumeToTarget(1, kFade);
}

Step PuzzleDemonHunter::StartExtraReelRound(const DemonHunterRoundResult* round) {
    // With ShowTower false the tower shrinks to its normal size, so a further round starts out
    // like the first.
    Raise(WinScrollEffect{.ShowScroll = true, .ShowNormal = true, .ShowTower = false});
    co_await Aim();
    Raise(WinScrollEffect{.ShowScroll = true, .ShowNormal = true, .ShowTower = true});
    co_await _extraReel->StartExtraReelSpin(round->SpinResult);
    Raise(WinScrollEffect{.ShowScroll = true, .ShowNormal = false, .ShowTower = true});
    for (DemonHunterPuzzleSymbol* wild : WildsOnWinningLines(*_machine))
        wild->PlayWildtAnim("Catch");
    co_await _extraReel->LockStopSymbol();
    // The symbol at rest decides where the win goes: a Special one is handed to the cage by name
    // together with the amount, while any other sends a bolt from the tower to the win display.
    if (_extraReel->StopSymbol().ExtraSymbolType() == DemonHunterSymbolType::Special)
        co_await _cage->StartCage(_extraReel->StopSymbol().Symbol().Data->name, round->SpinResult->WinAmount);
    else
        co_await Shoot(_extraReel->GetNode().WorldPosition(), _machine->MachineBar().GetWinPosition());
    Pay(*round->SpinResult);
    co_await Seconds(Controller().PuzzleConfig->GetNumberTickTime());
    // Has to come after the choice above, which still reads the stopped symbol.
    _extraReel->ResetExtraReelState();
    co_await Seconds(kBetweenTurns);
}

// The first of the wilds shoots, and the tower begins to turn.
Step PuzzleDemonHunter::Aim() {
    const std::vector<DemonHunterPuzzleSymbol*> wilds = WildsOnWinningLines(*_machine);
    for (DemonHunterPuzzleSymbol* wild : wilds)
        wild->PlayWildtAnim("TriggerExtraReel");
    AudioManager::PlayOwnSound(AudioType::M87_ShowSpecialSymbol);
    // At least one wild must lie on a winning line, since front() is not checked. All of them play
    // the clip, but the first alone gives the waiting time and the start of the bolt.
    co_await Seconds(wilds.front()->GetTriggerWildWinDuration("smallgame_start"));
    co_await Shoot(wilds.front()->GetNode().WorldPosition(), _extraReel->GetNode().WorldPosition());
}

Step PuzzleDemonHunter::Shoot(Vec2 from, Vec2 to) {
    // Placed before it is shown, or it would flash up where the last shot ended.
    _bolt->SetWorldPosition(from);
    _bolt->SetActive(true);
    const Path way = Path::Through({from, to});
    co_await MoveAlong(_bolt, way, kShot, Ease::InQuad);
    _bolt->SetActive(false);
}
