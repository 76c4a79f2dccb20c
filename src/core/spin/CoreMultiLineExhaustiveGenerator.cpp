/*
 * Picks the outcome first and then stops that are listed for it, instead of turning the reels one
 * by one. A spin rolls win, near hit or loss, then an id for it, then one of the rows listed for
 * that pair of ids. The checker reads the line wins back from the stops of that row.
 */
#include "core/spin/CoreMultiLineExhaustiveGenerator.h"

#include "core/features/JackpotWinManager.h"
#include "core/spin/CoreMachine.h"
#include "core/spin/CoreMultiLineChecker.h"
#include "utility/RandomUtility.h"

#include <stdexcept>

CoreMultiLineExhaustiveGenerator::CoreMultiLineExhaustiveGenerator(CoreMachine& machine)
    : CoreMultiLineBaseGenerator(machine),
      _freeSpinWinRollHelper(_config.GetPayoutDistConfig(CoreLuckyMode::Normal)->FreeSpinOverallHitArray()),
      _luckyFreeSpinWinRollHelper(
          _config.GetPayoutDistConfig(CoreLuckyMode::LongLucky)->FreeSpinOverallHitArray()) {
    // The rows are looked up only so that FindStops throws now rather than in the middle of play.
    // The pair 0, 0 is not tested, since RollRewardResult has a way round it.
    for (const CoreLuckyMode mode :
         {CoreLuckyMode::Normal, CoreLuckyMode::LongLucky, CoreLuckyMode::Unlucky}) {
        for (const int id : _config.GetPayoutDistConfig(mode)->Ids())
            FindStops(id, 0);
        for (const int id : _config.GetNearHitDistConfig(mode)->Ids())
            FindStops(0, id);
    }
}

std::shared_ptr<CoreSpinResult> CoreMultiLineExhaustiveGenerator::RollGeneralSpinResult(const Input& input) {
    const Outcome outcome = RollDistIndex(*input);
    const RewardResultData& row = RollRewardResult(outcome);
    // Goes by the row drawn, not by the outcome rolled, so a loss that fell back to a near hit is
    // typed as one. A payout outranks a near hit.
    const SpinResultType type = row.payoutId >= 1 ? SpinResultType::Win
        : row.nearHitId >= 1                      ? SpinResultType::NearHit
                                                  : SpinResultType::Loss;
    auto result = std::make_shared<CoreSpinResult>(type, _machine, input);
    result->IsJackpotWin = outcome.isJackpot;
    result->SetStopIndexes(RewardResultConfig::GetStopIndexes(row));
    SetCheckResult(*result, _machine.MultiLineChecker()->CheckResultWithStopIndexes(result->Stops));
    // Keeps the address of the row, which therefore has to outlive the result.
    result->MultiLineRewardResultData = &row;
    result->FillMultiLineWinRatio();
    result->FillFinalCoreSymbol();
    result->SetJackpotWinMultiline();
    return result;
}

CoreMultiLineExhaustiveGenerator::Outcome
CoreMultiLineExhaustiveGenerator::RollDistIndex(const CoreSpinInput& input) {
    Outcome outcome;
    SpinResultType type = SpinResultType::Loss;
    // Free spins end in a win or a near hit and skip the jackpot check.
    if (input.FreeSpinData) {
        type = input.FreeSpinData->RollFreeSpinWin(_roller) ? SpinResultType::Win : SpinResultType::NearHit;
    } else {
        // A draw of exactly 1 lies beyond all shares.
        const int index = _config.GetSpinRollHelper(_mode).RollIndex(_roller);
        // The index is cast, so the shares must stand in the order of SpinResultType. A negative
        // index leaves the loss set above.
        if (index >= 0)
            type = static_cast<SpinResultType>(index);
        std::string jackpot;
        outcome.isJackpot =
            JackpotWinManager::Instance().CheckJackpotWin(_machine.RoundRoller(), jackpot, _machine, input);
        // The jackpot overrides whatever was rolled, even a loss.
        if (outcome.isJackpot)
            type = SpinResultType::Win;
    }

    if (type == SpinResultType::NearHit)
        outcome.nearHitId = RollNearHitId();
    else if (type == SpinResultType::Win)
        outcome.payoutId = RollPayoutId(input.FreeSpinData != nullptr, outcome.isJackpot);
    return outcome;
}

int CoreMultiLineExhaustiveGenerator::RollPayoutId(bool isFreeSpin, bool isJackpot) {
    const PayoutDistConfig& payouts = *_config.GetPayoutDistConfig(_mode);
    int index = 0;
    if (isFreeSpin) {
        const bool isLucky = _mode != CoreLuckyMode::Normal && _mode != CoreLuckyMode::Unlucky;
        const RollHelper& roller = isLucky ? _luckyFreeSpinWinRollHelper : _freeSpinWinRollHelper;
        // The draw runs up to the total of the free-spin shares instead of 1.
        index = roller.FetchAnyIndex(_roller.NextFloat(0, payouts.FreeSpinTotalProb()));
    } else {
        index = _config.GetWinRollHelper(_mode).RollAnyIndex(_roller);
    }
    if (isJackpot) {
        const int jackpot =
            JackpotWinManager::Instance().GetJackpotMultilineData(_machine.RoundRoller(), _config);
        // A negative answer means there is no row for the jackpot, and the payout rolled above
        // stays.
        index = jackpot >= 0 ? jackpot : index;
    }
    return payouts.Ids()[index];
}

int CoreMultiLineExhaustiveGenerator::RollNearHitId() {
    const int index = _config.GetNearHitRollHelper(_mode).RollAnyIndex(_roller);
    return _config.GetNearHitDistConfig(_mode)->Ids()[index];
}

const RewardResultData& CoreMultiLineExhaustiveGenerator::RollRewardResult(const Outcome& outcome) {
    // Machines whose lines always show something lose with a near hit.
    const bool isLoss = outcome.payoutId == 0 && outcome.nearHitId == 0;
    // The extra near hit is rolled only for a loss without rows of its own: if 0, 0 has none and
    // the roll gives 3, the stops come from 0, 3.
    const int nearHitId =
        isLoss && _config.RewardResultConfig()->Find(0, 0).empty() ? RollNearHitId() : outcome.nearHitId;
    return *RandomUtility::RollSingleElement(_roller, FindStops(outcome.payoutId, nearHitId));
}

// The list returned is never empty, so there is always a row to pick.
const RewardResultConfig::Rows&
CoreMultiLineExhaustiveGenerator::FindStops(int payoutId, int nearHitId) const {
    const RewardResultConfig::Rows& rows = _config.RewardResultConfig()->Find(payoutId, nearHitId);
    if (rows.empty())
        throw std::runtime_error(
            "Fail to find the rows in RewardResult with PayoutId:" + std::to_string(payoutId) +
            " and NearHitId:" + std::to_string(nearHitId));
    return rows;
}
