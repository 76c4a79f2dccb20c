/*
 * Keeps wild reels in place and respins the others until the game stops progressing.
 * CheckTriggerFixWild decides whether it starts, Enter notes the trigger's wild reels, and
 * SpinHandler passes the wilds of the machine's current result on as fixed symbols. After each
 * respin CheckSwitchSmallGameStateFront either returns to the normal game or takes over the new
 * list of reels, against which the next respin is measured.
 */
#include "core/features/CorePlayModuleFixWild.h"

#include "core/features/CorePlayModuleNormal.h"
#include "core/spin/CoreUtility.h"

using CorePlayModuleHelper::IsMatchFixWildSymbol;

bool CorePlayModuleFixWild::CheckTriggerFixWild(CoreMachine& machine, const CoreSpinResult& result) {
    const BasicConfig& basic = machine.Config().BasicConfig;
    const auto wilds = std::ranges::count_if(result.SymbolList, [&](const auto& symbol) {
        return IsMatchFixWildSymbol(machine.Config(), symbol);
    });
    // With wilds on all reels there would be nothing left to spin, so a full row doesn't start the
    // game.
    return wilds > 0 && wilds < basic.ReelCount &&
        (basic.FixWildType != FixWildType::FishHunting || result.IsWinWithNonZeroRatio());
}

std::vector<int> CorePlayModuleFixWild::FindWildReels(const CoreSpinResult& result) const {
    std::vector<int> reels;
    for (const CoreSymbol& symbol : result.SymbolList) {
        if (IsMatchFixWildSymbol(_machineConfig, symbol))
            reels.push_back(symbol.ReelIndex());
    }
    return reels;
}

void CorePlayModuleFixWild::Enter() {
    const CoreSpinResult& trigger = *_coreMachine.SpinResult();
    // At the start every wild reel counts as newly fixed.
    _fixReelIndexList = _lastFixReelIndexList = FindWildReels(trigger);
    _fixWildData = std::make_shared<CoreFixWildSpinData>();
    _fixWildData->HitWithOneReel = _machineConfig.BasicConfig.FixHitNonWin;
    // The payout's own settings replace the machine's default; without a payout, only
    // HitWithOneReel is set.
    if (const PayoutData* payout = trigger.Payout()) {
        _fixWildData->HitWithOneReel = payout->fix1Hit;
        _fixWildData->Hit = payout->fix2Hit;
    }
}

std::shared_ptr<CoreSpinResult>
CorePlayModuleFixWild::SpinHandler(const std::shared_ptr<CoreSpinInput>& input) {
    // All respins of one game share this object, so the count is brought up to date before each of
    // them.
    _fixWildData->FixReelCount = static_cast<int>(_fixReelIndexList.size());
    input->FixWildSpinData = _fixWildData;
    input->FixedSymbols =
        CoreUtility::FetchSymbols(_coreMachine.SpinResult()->SymbolList, [&](const CoreSymbol& symbol) {
            return IsMatchFixWildSymbol(_machineConfig, symbol);
        });
    return CorePlayModule::SpinHandler(input);
}

void CorePlayModuleFixWild::CheckSwitchSmallGameStateFront(CoreSpinResult& result) {
    const BasicConfig& basic = _machineConfig.BasicConfig;
    // Comes before the check for the end, so that coins of the last respin are collected too.
    if (basic.TriggerType == TriggerType::Collect && basic.FixWildType == FixWildType::Christmax)
        static_cast<CorePlayModuleNormal*>(_coreMachine.PlayModule(SmallGameState::None))
            ->CollectCoins(result);

    std::vector<int> wildReels = FindWildReels(result);
    // Has to run while _fixReelIndexList still holds the reels of the spin before.
    if (IsOver(result, wildReels)) {
        _coreMachine.ChangeSmallGameState(SmallGameState::None);
        return;
    }
    _lastFixReelIndexList.clear();
    // Both lists must be ascending for set_difference. With reels 0 and 2 held and now 0, 2 and 3,
    // the new one is 3.
    std::ranges::set_difference(wildReels, _fixReelIndexList, std::back_inserter(_lastFixReelIndexList));
    _fixReelIndexList = std::move(wildReels);
}

bool CorePlayModuleFixWild::IsOver(const CoreSpinResult& result, const std::vector<int>& wildReels) const {
    const BasicConfig& basic = _machineConfig.BasicConfig;
    if (std::ssize(wildReels) == basic.ReelCount)
        return true;
    // FishHunting goes on as long as respins win, even without a new wild. The other types need
    // one more wild reel each time, so with 5 reels and one wild at the start they end after 4
    // respins at the latest.
    return basic.FixWildType == FixWildType::FishHunting ? !result.IsWinWithNonZeroRatio()
                                                         : wildReels.size() <= _fixReelIndexList.size();
}
