/*
 * Decides when a machine owes a payout row, by counting the spins in a row without it. A
 * ForceWinPayoutId below 1 turns the promise off.
 */
#include "core/spin/CoreForceWinManager.h"

#include "core/spin/CoreSpinResult.h"
#include "core/spin/MachineConfig.h"

bool CoreForceWinManager::ShouldForceWin(CoreLuckyMode mode) const {
    const BasicConfig& basic = _config.BasicConfig;
    if (basic.ForceWinPayoutId < 1)
        return false;
    const bool isLucky = mode != CoreLuckyMode::Normal && mode != CoreLuckyMode::Unlucky;
    // A threshold of 50 gives 49 here: after 49 spins without the row, the 50th is forced.
    return _curSpinCount >=
        (isLucky ? basic.ForceWinThresholdForLucky : basic.ForceWinThresholdForNormal) - 1;
}

int CoreForceWinManager::ForceWinPayoutIndex() const {
    return _config.BasicConfig.ForceWinPayoutId - 1;
}

void CoreForceWinManager::FeedSpinResult(const CoreSpinResult& result) {
    if (_config.BasicConfig.ForceWinPayoutId < 1)
        return;
    const PimRow& row = _config.GetPayoutConfig(CoreLuckyMode::Normal)->Rows()[ForceWinPayoutIndex()];
    _curSpinCount = result.HasPayout(row.Data->id) ? 0 : _curSpinCount + 1;
}
