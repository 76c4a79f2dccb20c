#include "core/features/JackpotWinManager.h"

#include "core/spin/CoreMachine.h"
#include "utility/RandomUtility.h"

// No pool is ripe before the pools exist.
bool JackpotWinManager::CheckJackpotWin(
    IRandomGenerator& /*roller*/,
    std::string& /*type*/,
    const CoreMachine& /*machine*/,
    const CoreSpinInput& /*input*/) {
    return false;
}

int JackpotWinManager::GetJackpotPayoutData(
    const std::string& type,
    const PayoutConfig& payouts,
    const MachineConfig& config,
    const CoreSpinInput& input) const {
    if (type.empty() || !config.BasicConfig.IsJackpot || input.BetAmount < config.BasicConfig.JackpotMinBet)
        return -1;
    const auto& rows = payouts.Rows();
    const auto found =
        std::ranges::find(rows, type, [](const PimRow& row) { return row.Payout->jackpotType; });
    return found == rows.end() ? -1 : static_cast<int>(found - rows.begin());
}

int JackpotWinManager::GetJackpotMultilineData(IRandomGenerator& roller, const MachineConfig& config) const {
    if (!config.BasicConfig.IsJackpot)
        return -1;
    return RandomUtility::RollSingleElement(roller, config.BasicConfig.JackpotPayoutIndexes) - 1;
}
