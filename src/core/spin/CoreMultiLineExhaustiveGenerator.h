#pragma once
#include "core/spin/CoreMultiLineBaseGenerator.h"
#include "core/spin/RewardResultConfig.h"
#include "utility/RollHelper.h"

// Plays machines whose workbook lists stops for each pair of what the paying lines and the others show: draws
// the pair, then one of its stops.
class CoreMultiLineExhaustiveGenerator : public CoreMultiLineBaseGenerator {
public:
    // Throws std::runtime_error if the workbook lacks stops for an outcome.
    explicit CoreMultiLineExhaustiveGenerator(CoreMachine& machine);

private:
    struct Outcome {
        int payoutId = 0, nearHitId = 0; // 0 for none
        bool isJackpot = false;
    };

    Result RollGeneralSpinResult(const Input& input) override;
    Outcome RollDistIndex(const CoreSpinInput& input);
    int RollPayoutId(bool isFreeSpin, bool isJackpot);
    int RollNearHitId();
    const RewardResultData& RollRewardResult(const Outcome& outcome);
    const RewardResultConfig::Rows& FindStops(int payoutId, int nearHitId) const; // throws if there are none

    RollHelper _freeSpinWinRollHelper, _luckyFreeSpinWinRollHelper;
};
