#pragma once
#include "core/spin/CoreMultiLineBaseGenerator.h"

// Plays machines whose workbook lists stops for each pair of what the paying lines and the others show: draws
// the pair, then one of its stops.
class CoreMultiLineExhaustiveGenerator : public CoreMultiLineBaseGenerator {
public:
    using CoreMultiLineBaseGenerator::CoreMultiLineBaseGenerator;

private:
    struct Outcome {
        int payoutId = 0, nearHitId = 0; // 0 for none
        bool isJackpot = false;
    };

    Result RollGeneralSpinResult(const Input& input) override;
    Outcome RollDistIndex(const CoreSpinInput& input);
    int RollNearHitId();
    const RewardResultData& RollRewardResult(const Outcome& outcome);
};
