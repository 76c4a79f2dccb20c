#include "core/spin/CoreMultiLineExhaustiveGenerator.h"

#include "core/features/JackpotWinManager.h"
#include "core/spin/CoreMachine.h"
#include "core/spin/CoreMultiLineChecker.h"
#include "core/spin/RewardResultConfig.h"
#include "utility/RandomUtility.h"

#include <stdexcept>

std::shared_ptr<CoreSpinResult> CoreMultiLineExhaustiveGenerator::RollGeneralSpinResult(const Input& input) {
    const Outcome outcome = RollDistIndex(*input);
    const RewardResultData& row = RollRewardResult(outcome);
    const SpinResultType type = row.payoutId >= 1 ? SpinResultType::Win
        : row.nearHitId >= 1                      ? SpinResultType::NearHit
                                                  : SpinResultType::Loss;
    auto result = std::make_shared<CoreSpinResult>(type, _machine, input);
    result->IsJackpotWin = outcome.isJackpot;
    result->SetStopIndexes({row.reel1, row.reel2, row.reel3});
    SetCheckResult(*result, _machine.MultiLineChecker()->CheckResultWithStopIndexes(result->Stops));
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
    if (input.FreeSpinData) {
        type = input.FreeSpinData->RollFreeSpinWin(_roller) ? SpinResultType::Win : SpinResultType::NearHit;
    } else {
        // A draw of exactly 1 lies beyond all shares.
        const int index = _config.GetSpinRollHelper(_mode).RollIndex(_roller);
        if (index >= 0)
            type = static_cast<SpinResultType>(index);
        std::string jackpot;
        outcome.isJackpot = JackpotWinManager::Instance().CheckJackpotWin(_roller, jackpot, _machine, input);
        if (outcome.isJackpot)
            type = SpinResultType::Win;
    }

    if (type == SpinResultType::NearHit) {
        outcome.nearHitId = RollNearHitId();
    } else if (type == SpinResultType::Win) {
        const bool isLucky = _mode != CoreLuckyMode::Normal && _mode != CoreLuckyMode::Unlucky;
        const CoreLuckyMode freeSpinMode = isLucky ? CoreLuckyMode::LongLucky : CoreLuckyMode::Normal;
        int index = input.FreeSpinData
            ? RollHelper(_config.GetPayoutDistConfig(freeSpinMode)->FreeSpinOverallHitArray())
                  .RollAnyIndex(_roller)
            : _config.GetWinRollHelper(_mode).RollAnyIndex(_roller);
        if (outcome.isJackpot) {
            const int jackpot = JackpotWinManager::Instance().GetJackpotMultilineData(_roller, _config);
            index = jackpot >= 0 ? jackpot : index;
        }
        outcome.payoutId = _config.GetPayoutDistConfig(_mode)->Ids()[index];
    }
    return outcome;
}

int CoreMultiLineExhaustiveGenerator::RollNearHitId() {
    const int index = _config.GetNearHitRollHelper(_mode).RollAnyIndex(_roller);
    return _config.GetNearHitDistConfig(_mode)->Ids()[index];
}

const RewardResultData& CoreMultiLineExhaustiveGenerator::RollRewardResult(const Outcome& outcome) {
    const RewardResultConfig& results = *_config.RewardResultConfig();
    const auto* rows = &results.Find(outcome.payoutId, outcome.nearHitId);
    // Machines whose lines always show something lose with a near hit.
    if (rows->empty() && outcome.payoutId == 0 && outcome.nearHitId == 0)
        rows = &results.Find(0, RollNearHitId());
    if (rows->empty())
        throw std::runtime_error(
            _config.Name + " has no stops for payout " + std::to_string(outcome.payoutId) + " and near hit " +
            std::to_string(outcome.nearHitId));
    return *RandomUtility::RollSingleElement(_roller, *rows);
}
