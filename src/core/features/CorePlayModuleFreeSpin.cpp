/*
 * Runs a series of free spins from its trigger to its last spin. Enter builds one CoreFreeSpinData
 * from the result that set the run off, SpinHandler hands that same object to the input of each
 * spin, and the check after a spin may raise its total before IsOver compares it with
 * _respinCount. Enter has to run before the first SpinHandler, which writes to that data; Exit
 * drops it. The static trigger test serves both the start of a run and its extension.
 */
#include "core/features/CorePlayModuleFreeSpin.h"

#include "core/features/RTPCtrlManager.h"
#include "core/spin/CoreUtility.h"
#include "core/spin/SmallGameConfigs.h"

namespace {

using CorePlayModuleHelper::IsSymbolTriggerFreeSpin;

constexpr int kMostFreeSpins = 1000; // also where each one wins others

const FreeSpinConfig& ConfigOf(const MachineConfig& config) {
    return *config.GetSmallGameConfig<FreeSpinConfig>(SmallGameState::FreeSpin);
}

// Anywhere in the window.
int GetFreeSpinTriggerUnorderCount(const CoreSpinResult& result) {
    const MachineConfig& config = result.Config();
    return CoreHelper::GetIndexCountForAllVisibleStopIndexes(
        config, result.Stops, [&](const std::string& name) { return IsSymbolTriggerFreeSpin(config, name); });
}

// Number of spins that a trigger grants. For fixed counts each symbol beyond the needed number
// moves one entry on in the list, up to the last; triggers other than UnorderCount take the first
// entry. With 3 needed and counts {10, 15, 20}, 4 symbols give 15 and 6 give 20. The list must not
// be empty.
int GetTriggerFixCount(const CoreSpinResult& result) {
    const BasicConfig& basic = result.Config().BasicConfig;
    const FreeSpinConfig& config = ConfigOf(result.Config());
    switch (basic.FreeSpinType) {
    case FreeSpinType::FixCount:
    case FreeSpinType::FixCountWithGrowth: {
        const std::vector<int>& counts = config.FreeSpinFixCounts;
        const int more = basic.TriggerType == TriggerType::UnorderCount
            ? GetFreeSpinTriggerUnorderCount(result) - config.FreeSpinTriggerCount
            : 0;
        return counts[std::clamp(more, 0, static_cast<int>(counts.size()) - 1)];
    }
    case FreeSpinType::ReachBonusWild:
        // Without the switch the run ends by symbols, and IsOver doesn't read this count.
        return basic.SwitchBeforeFreeSpin ? result.SymbolList[1].Data->freespinTime : 0;
    case FreeSpinType::RedHotReSpin:
        return result.SymbolList[1].Data->freespinTime;
    case FreeSpinType::None:
    case FreeSpinType::SpinUntilLose:
    case FreeSpinType::Max:
        break;
    }
    return 0;
}

} // namespace

CorePlayModuleFreeSpin::CorePlayModuleFreeSpin(CoreMachine& machine, ICoreGenerator& generator)
    : CorePlayModule(SmallGameState::FreeSpin, machine, generator, SmallGameMomentType::Front),
      _basicConfig(_machineConfig.BasicConfig),
      _freeSpinConfig(ConfigOf(_machineConfig)) {}

bool CorePlayModuleFreeSpin::CheckTriggerFreeSpin(CoreMachine& machine, const CoreSpinResult& result) {
    const MachineConfig& config = machine.Config();
    const TriggerType type = config.BasicConfig.TriggerType;
    const int needed = ConfigOf(config).FreeSpinTriggerCount;
    // A count of 0 turns the feature off; without this test the comparisons below would hold with
    // no trigger symbol at all.
    if (needed == 0)
        return false;
    const auto isTriggeredBy = [&](const auto& symbols, auto toData) {
        return std::ranges::count_if(symbols, [&](const auto& symbol) {
                   return IsSymbolTriggerFreeSpin(config, toData(symbol).name);
               }) >= needed;
    };
    if (!result.MultiLineCheckResult)
        return isTriggeredBy(
            result.SymbolList, [](const CoreSymbol& symbol) -> const SymbolData& { return *symbol.Data; });
    if (type == TriggerType::UnorderCount)
        return GetFreeSpinTriggerUnorderCount(result) >= needed;
    // One winning line must hold enough symbols by itself: with 3 needed, two lines with 2 each
    // start nothing.
    return type == TriggerType::Payout &&
        std::ranges::any_of(result.MultiLineCheckResult->LineWins, [&](const MultiLineMatchInfo& line) {
               return isTriggeredBy(
                   config.ReelConfig.GetSymbols(line.Stops), [&](int symbol) -> const SymbolData& {
                       return config.SymbolConfig.GetSymbolData(symbol);
                   });
           });
}

void CorePlayModuleFreeSpin::Enter() {
    const CoreSpinResult& trigger = *_coreMachine.SpinResult();
    InitFreeSpinData(trigger);
    RefreshTriggerInfo(trigger);
}

void CorePlayModuleFreeSpin::InitFreeSpinData(const CoreSpinResult& trigger) {
    std::vector<float> hits, stopProbs;
    // The payout row is read only for a win on a machine without multiple lines, the one case that
    // also supplies stop probabilities.
    if (trigger.Type != SpinResultType::Win) {
        hits = _freeSpinConfig.FreeSpinHitsNonWin;
    } else if (_basicConfig.IsMultiLine) {
        const CoreLuckyMode mode = RTPCtrlManager::Instance().GetCurrentLuckyMode();
        const bool isLucky = mode != CoreLuckyMode::Normal && mode != CoreLuckyMode::Unlucky;
        hits = isLucky ? _freeSpinConfig.LuckyFreeSpinHits : _freeSpinConfig.FreeSpinHits;
    } else {
        hits = trigger.Payout()->freeSpinHits;
        stopProbs = trigger.Payout()->freeSpinStopProbs;
    }
    _freeSpinData = std::make_shared<CoreFreeSpinData>(
        std::move(hits), std::move(stopProbs), GetTriggerFixCount(trigger));
    _freeSpinData->InitForceWinIndexList(_coreMachine.Roller(), _freeSpinConfig.FreeSpinForceWinTime);
    if (_basicConfig.SwitchBeforeFreeSpin)
        _fixFreespinData = trigger.SymbolList[1].Data;
}

void CorePlayModuleFreeSpin::RefreshTriggerInfo(const CoreSpinResult& result) {
    // Cleared first, so the list stays empty on machines with another trigger type.
    _triggerSymbols.clear();
    if (_basicConfig.TriggerType == TriggerType::UnorderCount)
        _triggerSymbols = CoreHelper::GetSymbolsForAllVisibleStopIndexes(
            result, [&](const std::string& name) { return IsSymbolTriggerFreeSpin(_machineConfig, name); });
}

std::shared_ptr<CoreSpinResult>
CorePlayModuleFreeSpin::SpinHandler(const std::shared_ptr<CoreSpinInput>& input) {
    _freeSpinData->RespinCount = _respinCount;
    input->FreeSpinData = _freeSpinData;
    // This spin isn't drawn yet, so the bonus symbols to hold come from the previous result.
    if (_freeSpinConfig.IsFreeSpinFixBonus)
        input->FixedSymbols =
            CoreUtility::FetchSymbols(_coreMachine.SpinResult()->SymbolList, [](const CoreSymbol& symbol) {
                return IsMatchSymbolType(symbol.Data->symbolType, SymbolType::Bonus);
            });
    auto result = CorePlayModule::SpinHandler(input);
    result->SymbolListBefore = input->SymbolListBefore;
    if (_basicConfig.FreeSpinType == FreeSpinType::FixCountWithGrowth) {
        // Each spin moves one entry on, up to the last: with {1, 2, 4}, a count of 1 gives a ratio
        // of 3 and a count of 5 gives 5.
        const std::vector<int>& ratios = _basicConfig.FreeSpinExtraRatio;
        const int last = static_cast<int>(ratios.size()) - 1;
        result->RefreshWinRatio(static_cast<float>(ratios[std::min(_respinCount, last)] + 1));
    }
    return result;
}

void CorePlayModuleFreeSpin::CheckSwitchSmallGameStateFront(CoreSpinResult& result) {
    const FreeSpinType type = _basicConfig.FreeSpinType;
    // The limit is tested before adding, so a total of 995 can still rise past 1000 once; after
    // that no trigger adds more.
    _isTriggerAgain = (type == FreeSpinType::FixCount || type == FreeSpinType::FixCountWithGrowth) &&
        _freeSpinData->TotalFixCount() < kMostFreeSpins && CheckTriggerFreeSpin(_coreMachine, result);
    // Added before IsOver is asked, so that a trigger on the last spin prolongs the run: after 10
    // of 10 spins, 5 more make the total 15.
    if (_isTriggerAgain)
        _freeSpinData->AddTotalFixCount(GetTriggerFixCount(result));
    if (IsOver(result))
        _coreMachine.ChangeSmallGameState(SmallGameState::None);
    RefreshTriggerInfo(result);
}

bool CorePlayModuleFreeSpin::IsOver(const CoreSpinResult& result) const {
    switch (_basicConfig.FreeSpinType) {
    case FreeSpinType::ReachBonusWild:
        // Here the run lasts until enough stop symbols stand on the line at once; with the switch
        // it is counted like the types below.
        if (!_basicConfig.SwitchBeforeFreeSpin) {
            const std::vector<std::string>& names = _freeSpinConfig.FreeSpinStopSymbolNames;
            return std::ranges::count_if(result.SymbolList, [&](const CoreSymbol& symbol) {
                       return std::ranges::count(names, symbol.Data->name) > 0;
                   }) >= _freeSpinConfig.FreeSpinStopCountOfBonusWild;
        }
        [[fallthrough]];
    case FreeSpinType::FixCount:
    case FreeSpinType::FixCountWithGrowth:
    case FreeSpinType::RedHotReSpin:
        return _respinCount >= _freeSpinData->TotalFixCount();
    case FreeSpinType::None:
    case FreeSpinType::SpinUntilLose:
    case FreeSpinType::Max:
        break;
    }
    // Types without a count end at the first spin that pays nothing.
    return !result.IsWinWithNonZeroRatio();
}

void CorePlayModuleFreeSpin::Exit() {
    _freeSpinData = nullptr;
    _fixFreespinData = nullptr;
    _respinCount = 0;
    CorePlayModule::Exit();
}
