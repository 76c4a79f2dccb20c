/*
 * Starts the reels for a spin result and moves the suspense from one to the next as they halt.
 * Each way to start lists the rolling reels first, then decides which of them hype, then works out
 * the times; the order matters because GetSteps reads _shouldHypes and the hype of respins reads
 * _roolReels. StartReels gives each rolling reel a callback, through which CheckHype starts the
 * next hype or ends the last one.
 */
#include "machine/reels/PuzzleSpinManager.h"

#include "core/features/CoreNinelineReSpin.h"
#include "core/spin/CoreBaseChecker.h"
#include "core/spin/CoreMachine.h"
#include "events/MachineEvents.h"
#include "framework/TovrelEventManager.h"
#include "machine/MachineController.h"
#include "machine/PuzzleConfig.h"
#include "machine/PuzzleMachine.h"
#include "machine/PuzzleUtility.h"
#include "machine/presentation/PuzzleEffect.h"
#include "machine/reels/PuzzleReel.h"
#include "machine/reels/PuzzleReelEffects.h"
#include "machine/symbols/PuzzleSymbolBase.h"
#include "ui/audio/AudioManager.h"
#include "utility/ListUtility.h"

namespace {

MachineController& Machine() {
    return MachineController::Instance();
}

// Wilds sweep through the window.
bool IsRedHot() {
    return Machine().BasicConfig().FreeSpinType == FreeSpinType::RedHotReSpin;
}

bool IsRedHotFreeSpin() {
    return IsRedHot() && Machine().CoreMachine()->SmallGameState() == SmallGameState::FreeSpin;
}

} // namespace

void PuzzleSpinManager::StartSpinReels(
    const std::shared_ptr<CoreSpinResult>& result, const ViewResult& viewResult) {
    ListRollingReels(*result);
    RefreshHypes(*result);
    StartReels(result, viewResult, GetSpinTimes(*result));
}

// A lastCount of 0 allows a hype on the last rolling reel.
void PuzzleSpinManager::StartNinelineReSpinReels(
    const std::shared_ptr<CoreSpinResult>& result, const ViewResult& viewResult, int lastCount) {
    ListRollingReels(*result);
    RefreshNinelineHype(*result, lastCount);
    // Null if there is no view result or it is of another type; the ordinary times then apply.
    const auto* respin = dynamic_cast<const NinelineSpinResult*>(viewResult.get());
    StartReels(result, viewResult, respin ? GetNinelineSpinTimes(*respin) : GetSpinTimes(*result));
}

// Never hypes, but the flags still have to be reset, since their number sets how many times are
// worked out.
void PuzzleSpinManager::StartFixedBonusRespinReels(
    const std::shared_ptr<CoreSpinResult>& result, const ViewResult& viewResult) {
    ListRollingReels(*result);
    ClearHypes(*result);
    StartReels(result, viewResult, GetSpinTimes(*result));
}

// Held reels are left out. The sorting matters too: the front is where a hype may start at once,
// and the back is the last reel of a respin.
void PuzzleSpinManager::ListRollingReels(const CoreSpinResult& result) {
    _roolReels.clear();
    for (int reel = 0; reel < std::ssize(result.Stops); ++reel) {
        if (!result.IsReelHeld(reel))
            _roolReels.push_back(reel);
    }
    std::ranges::sort(_roolReels, [](int a, int b) {
        return Machine().IsReelBeforeOther(a, b, MultiRowArrangeType::Type_Vertical);
    });
}

void PuzzleSpinManager::StartReels(
    const std::shared_ptr<CoreSpinResult>& result,
    const ViewResult& viewResult,
    const std::vector<float>& times) {
    _puzzleSpinResultBase = viewResult;
    // Held reels get the result as well, before any reel moves.
    for (const auto& reel : _machine.ReelList())
        reel->SetResult(result, viewResult);
    // The times are indexed by reel, not by place in _roolReels, so they need an entry for held
    // reels too.
    for (const int i : _roolReels)
        _machine.ReelList()[i]->Spin(
            result->Stops[i], result->SpinDirList[i], times[i], [this](PuzzleReel& r) {
                CheckBonusWild(r);
                CheckHype(r);
            });
    if (ShouldSlowDown(0, *result))
        _machine.ReelList()[0]->StartSmoothSlowDownffect();
    // No reel halts before the first one, so CheckHype could not start its hype.
    if (!_roolReels.empty() && _shouldHypes[_roolReels.front()])
        StartHype(_roolReels.front());
}

// One flag for each stop; -1 means that no reel hypes.
void PuzzleSpinManager::ClearHypes(const CoreSpinResult& result) {
    _shouldHypes.assign(result.Stops.size(), false);
    _firstHypeIndex = _lastHypeIndex = -1;
}

void PuzzleSpinManager::RefreshHypes(CoreSpinResult& result) {
    ClearHypes(result);
    const CoreMachine& core = *Machine().CoreMachine();
    if (!PuzzleUtility::CanSmallGameStateHype(core.SmallGameState()) || IsRedHot())
        return;
    for (const int reel : core.Config().BasicConfig.HypeReelIndexes()) {
        if (core.BaseChecker().ShouldHype(result, reel))
            SetHype(reel);
    }
}

// The first index needs a test for -1, which would otherwise remain the minimum. Setting reel 3
// and then reel 2 gives first 2 and last 3.
void PuzzleSpinManager::SetHype(int reel) {
    _shouldHypes[reel] = true;
    _firstHypeIndex = _firstHypeIndex < 0 ? reel : std::min(_firstHypeIndex, reel);
    _lastHypeIndex = std::max(_lastHypeIndex, reel);
}

// The last reel of the last respin, unless another one gives the player new respins.
void PuzzleSpinManager::RefreshNinelineHype(CoreSpinResult& result, int lastCount) {
    ClearHypes(result);
    if (lastCount != 0 || _roolReels.empty())
        return;
    const int last = _roolReels.back();
    // A bonus bet on the last reel itself doesn't count, so the suspense stays even if it is about
    // to land.
    if (std::ranges::any_of(_roolReels, [&](int reel) {
            return reel != last && result.SymbolList[reel].Data->symbolType == SymbolType::BonusBet;
        }))
        return;
    SetHype(last);
    // PuzzleReelEffects::ShowHype uses this as an index, so 1 picks the second hype light.
    result.HypeMatchID = 1;
}

// Seconds from the halt of one reel to that of the next.
std::vector<float> PuzzleSpinManager::GetSteps(const std::vector<float>& ownTimes) const {
    const PuzzleConfig& config = *Machine().PuzzleConfig;
    const std::vector<float>& times = config.GetReelSpinTime(ownTimes);
    std::vector<float> steps;
    // A short list starts over: with three times, reel 3 takes the first one again. The list must
    // not be empty. A hyping reel takes the hype time instead.
    for (std::size_t reel = 0; reel < _shouldHypes.size(); ++reel)
        steps.push_back(_shouldHypes[reel] ? config.GetHypeTime() : times[reel % times.size()]);
    return steps;
}

// Seconds from the start. Reels stop one after the other; on machines whose reels are single cells, the rows
// do so side by side.
std::vector<float> PuzzleSpinManager::GetSpinTimes(const CoreSpinResult& result) const {
    // Turns the steps into a running sum: 1, 0.3 and 0.3 become 1, 1.3 and 1.6. The steps of held
    // reels count as well.
    std::vector<float> times = GetSteps(Machine().BasicConfig().ReelSpinTimes);
    if (IsRedHotFreeSpin()) {
        times[0] *= 3;
        // Uses the first time after it was tripled. Steps of 1, 0.3 and 0.4 become 3, 0.3 and 4.5
        // with the slowdown, or 3, 0.3 and 1.2 without it. There must be at least three reels.
        times[2] = ShouldSlowDown(2, result) ? 1.5f * times[0] : 3 * times[2];
    }
    for (int reel = 1; reel < std::ssize(times); ++reel) {
        // A reel in column 0 keeps its own step, so each row counts from the start of the spin.
        if (Machine().GetColumn(reel) != 0)
            times[reel] += times[reel - 1];
    }
    return times;
}

// Column by column. Reels that held a bonus bet before take none.
std::vector<float> PuzzleSpinManager::GetNinelineSpinTimes(const NinelineSpinResult& respin) const {
    std::vector<float> times = GetSteps(Machine().BasicConfig().ExtraReelSpinTimes);
    float time = 0;
    for (int reel = 0; reel >= 0;
         reel = Machine().GetNextReelIndex(reel, MultiRowArrangeType::Type_Vertical)) {
        // Reels that have just stopped on a bet, or have none, take a step. The others get the
        // time reached so far: with steps of 0.2 and the second reel held, the times are 0.2, 0.2
        // and 0.4.
        if (ListUtility::Contains(respin.StopIndex, reel) || respin.ReelResultDic[reel].BetRatio <= 0)
            time += times[reel];
        times[reel] = time;
    }
    return times;
}

// The first reel always does, and the last one if the first has brought what makes a win great.
bool PuzzleSpinManager::ShouldSlowDown(int reel, const CoreSpinResult& result) const {
    const std::vector<std::string>& great = Machine().BasicConfig().SlowDownTriggleSymbol;
    return IsRedHotFreeSpin() &&
        (reel == 0 || (reel == 2 && ListUtility::Contains(great, result.SymbolList[0].Data->name)));
}

// Changes only the reels in the row of the hyping one. Those to its left have their middle symbol
// join in and lose their highlight; the hyping reel gains one, and so do later reels unless the
// setting forbids it.
void PuzzleSpinManager::StartHype(int hyping) {
    const BasicConfig& basic = Machine().BasicConfig();
    for (const auto& reel : _machine.ReelList()) {
        const int i = reel->ReelIndex();
        if (Machine().GetRow(i) != Machine().GetRow(hyping))
            continue;
        if (Machine().GetColumn(i) < Machine().GetColumn(hyping)) {
            reel->GetOffsetMidAreaSymbol(0).ChangeHypeEffect(true);
            reel->EndHypeHighlightEffect();
        } else if (i == hyping || !basic.IsntAfterReelHype) {
            reel->StartHypeHighlightEffect();
        }
        reel->Effects().StartReelLightEndEffect();
    }
    // Sound, machine effect and event belong to the first hyping reel only, so they don't start
    // again as the suspense moves on. After a halt forced by the player they are left out.
    if (hyping != _firstHypeIndex || Machine().SpinData.IsUserForcedHalt)
        return;
    if (!basic.HypeAudios.empty()) {
        // Five reels take entry 4, multi-row machines entry 0. If the list is too short,
        // _hypeAudio stays as it was.
        const std::size_t place = basic.IsMultiRowMachine ? 0 : basic.ReelCount - 1;
        if (place < basic.HypeAudios.size())
            _hypeAudio = basic.HypeAudios[place];
    }
    _machine.Effect().StartHypeEffect();
    AudioManager::PlaySound(_hypeAudio);
    Machine().IsHypingReels = true;
    TovrelEventManager::instance().Raise(HypeTriggerEvent{true});
}

// Suspense moves from reel to reel.
void PuzzleSpinManager::CheckHype(PuzzleReel& halted) {
    const CoreSpinResult& result = *Machine().GetCurSpinResult();
    if (halted.ReelIndex() == 0 && ShouldSlowDown(2, result))
        _machine.ReelList()[2]->StartSmoothSlowDownffect();
    if (!ShouldAnyHype())
        return;
    const MultiRowArrangeType order = _puzzleSpinResultBase ? _puzzleSpinResultBase->GetMultiRowArrangeType()
                                                            : MultiRowArrangeType::Type_Horizontal;
    int next = halted.ReelIndex();
    // Passes over held reels, whose halt would never hand the suspense on. A negative index means
    // that there is no further reel.
    do
        next = Machine().GetNextReelIndex(next, order);
    while (next >= 0 && !IsRolling(next));
    if (next >= 0 && _shouldHypes[next])
        StartHype(next);
    // If reels 2 and 3 hype in a plain row, the halt of 1 starts 2, the halt of 2 starts 3 and the
    // halt of 3 ends it all.
    if (halted.ReelIndex() == _lastHypeIndex)
        EndHype();
}

void PuzzleSpinManager::CheckBonusWild(PuzzleReel& halted) {
    if (Machine().BasicConfig().BonusWildAnimation.empty())
        return;
    // The symbol comes from reel 1 whichever reel has halted. Its animation starts when reel 1
    // halts on a bonus wild and stops when reel 2 halts.
    const int middle = Machine().GetCurSpinResult()->Stops[1];
    PuzzleSymbolBase& symbol = _machine.ReelList()[1]->GetPuzzleSymbol(middle);
    if (halted.ReelIndex() == 1 && symbol.Symbol().Data->symbolType == SymbolType::BonusWild)
        symbol.StartBonuswildAnimation();
    else if (halted.ReelIndex() == 2)
        symbol.StopBonuswildAnimation();
}

bool PuzzleSpinManager::IsRolling(int reel) const {
    return ListUtility::Contains(_roolReels, reel);
}

// Clears all reels, not just one row. It also runs if StartHype left out the announcement, so
// listeners can get false without a true before it.
void PuzzleSpinManager::EndHype() {
    for (const auto& reel : _machine.ReelList()) {
        reel->GetOffsetMidAreaSymbol(0).ChangeHypeEffect(false);
        reel->EndHypeHighlightEffect();
    }
    AudioManager::StopSound(_hypeAudio);
    Machine().IsHypingReels = false;
    TovrelEventManager::instance().Raise(HypeTriggerEvent{false});
}

// This and the two methods below also reach the symbols of held reels.
void PuzzleSpinManager::DoBeforeStartSpin(SmallGameState state) {
    for (const auto& reel : _machine.ReelList()) {
        for (PuzzleSymbolBase* symbol : reel->AllSymbolList())
            symbol->BeforeStartSpin(state);
    }
}

void PuzzleSpinManager::DoStateIn(SmallGameState state) {
    for (const auto& reel : _machine.ReelList()) {
        for (PuzzleSymbolBase* symbol : reel->AllSymbolList())
            symbol->StateIn(state);
    }
}

void PuzzleSpinManager::DoStateOut(SmallGameState state) {
    for (const auto& reel : _machine.ReelList()) {
        for (PuzzleSymbolBase* symbol : reel->AllSymbolList())
            symbol->StateOut(state);
    }
}

// Concerns a single reel, given by its index.
void PuzzleSpinManager::DoSettle(int reel, SmallGameState state) {
    _machine.ReelList()[reel]->Settle(state);
}
