#pragma once
#include "core/spin/CoreBaseChecker.h"

ENUM(CoreCheckMode, All, PayoutOnly, Count)

// Checks the one line of a machine: three reels, or the first three of four.
class CoreChecker : public CoreBaseChecker {
public:
    using CoreBaseChecker::CoreBaseChecker;

    // Reels without a stop yet match nothing but "@".
    CoreCheckResult CheckResult(const StopIndexes& stops, const PimRow* target, CoreCheckMode mode) const;
    // The same for symbols that the strips don't have there: held and switched ones.
    CoreCheckResult CheckResult(
        const StopIndexes& stops,
        const PerReel<int>& symbols,
        const PimRow* target,
        CoreCheckMode mode) const;

    bool ShouldHype(CoreSpinResult& result, int reel) const override;

private:
    float GetPayoutReward(const StopIndexes& stops) const; // with multipliers; 0 for no win
    bool IsMatchHype(const PimRow& row, const CoreSpinResult& result, int reelCount) const;
};
