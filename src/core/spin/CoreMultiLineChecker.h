#pragma once
#include "core/spin/CoreBaseChecker.h"
#include "core/spin/PaylineConfig.h"

#include <vector>

// Checks every line of a machine by itself: one spin can win on several.
class CoreMultiLineChecker : public CoreBaseChecker {
public:
    using CoreBaseChecker::CoreBaseChecker;
    using ReelSymbols = std::vector<std::vector<CoreSymbol>>; // the cells of each reel, from the top

    virtual CoreMultiLineCheckResult CheckResultWithStopIndexes(const StopIndexes& stops) const;
    // On machines that draw each cell; others find nothing there.
    virtual CoreMultiLineCheckResult
    CheckResultWithReelSymbolList(const StopIndexes& /*stops*/, const ReelSymbols& /*symbols*/) const {
        return {};
    }
    // On machines whose reels are single cells, and whose lines are masks over them.
    CoreMultiLineCheckResult CheckNineLineResultWithStopIndexes(const StopIndexes& stops) const;
    bool ShouldHype(CoreSpinResult& result, int reel) const override;

protected:
    void
    AddLine(CoreMultiLineCheckResult& result, const PaylineConfig::Line& payline, const Line& line) const;
    // Whether the reels that stop first already show most of a row.
    static bool IsSymbolMatch(const PimRow& row, const PerReel<bool>& flags);
    // Whether the reels before this one pay enough already.
    bool HypesForReward(CoreSpinResult& result, int reel) const;
    // A row for which the machine hypes, by its place in the machine's list.
    const PimRow* GetHypeRow(std::size_t place) const;
};

// Of machines with dollar rolls: the row that starts them has the last reel for its own.
class CoreMultiLineBonusPayChecker : public CoreMultiLineChecker {
public:
    explicit CoreMultiLineBonusPayChecker(const MachineConfig& config);
    CoreMultiLineCheckResult CheckResultWithStopIndexes(const StopIndexes& stops) const override;
    bool ShouldHype(CoreSpinResult& result, int reel) const override;

private:
    int _trigPayoutId = 0;
};

// Of machines that draw each cell: lines run through these, not through the strips.
class CoreMultiLineVolatileSymbolCheck : public CoreMultiLineChecker {
public:
    using CoreMultiLineChecker::CoreMultiLineChecker;
    CoreMultiLineCheckResult
    CheckResultWithReelSymbolList(const StopIndexes& stops, const ReelSymbols& symbols) const override;
    bool ShouldHype(CoreSpinResult& result, int reel) const override;

    static bool IsSpecial(SymbolType type); // lights up wherever it lands

private:
    PerReel<int> GetSymbols(const PaylineConfig::Line& line, const ReelSymbols& symbols) const;
};

// The same, with a second pass that lights up the special symbols.
class CoreMultiRowRandomSymbolChecker : public CoreMultiLineVolatileSymbolCheck {
public:
    using CoreMultiLineVolatileSymbolCheck::CoreMultiLineVolatileSymbolCheck;
    CoreMultiLineCheckResult
    CheckResultWithReelSymbolList(const StopIndexes& stops, const ReelSymbols& symbols) const override;
};
