#pragma once
#include "core/spin/CoreMultiLineBaseGenerator.h"
#include "core/spin/PaylineConfig.h"
#include "core/spin/PayoutBuilder.h"

// Plays machines whose reels each stop by their own odds; the lines pay what they then show. Only a jackpot
// and a promised win are decided first.
class CoreMultiLineSymbolProbGenerator : public CoreMultiLineBaseGenerator {
public:
    explicit CoreMultiLineSymbolProbGenerator(CoreMachine& machine);

private:
    Result RollGeneralSpinResult(const Input& input) override;
    StopIndexes RollStops(const CoreSpinInput& input, bool& isJackpot);
    StopIndexes RollGeneralStopIndexes(const CoreSpinInput& input, bool& isJackpot);
    StopIndexes ConstructMultiLineResultFromPayoutData(const PimRow& row);
    StopIndexes ConstructSingleLineResultFromPayoutData(const PimRow& row);
    StopIndexes ConstructGridResultFromPayoutData(const PimRow& row);
    const PaylineConfig::Line& RollPayline();
    CoreMultiLineCheckResult CheckResult(const StopIndexes& stops) const;
    bool IsResultJackpotWin(const CoreMultiLineCheckResult& check) const;
    void RollBonusBets(CoreSpinResult& result);
    static void PayBonusBets(CoreSpinResult& result);

    PayoutBuilder _builder;
};
