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
    using Window = PerReel<std::array<int, CoreDefine::PaylineHorizonCount>>; // symbols of each reel's rows

    CoreMultiLineCheckResult CheckLines(const StopIndexes& stops, const Window& window) const;
    // Whether the reels that stop first already show most of a row.
    static bool IsSymbolMatch(const PimRow& row, const PerReel<bool>& flags);
    // Whether the reels before this one pay enough already.
    bool HypesForReward(CoreSpinResult& result, int reel) const;
    // Whether a line promises one of the rows for which the machine hypes.
    bool HypesForRow(
        CoreSpinResult& result, const Window& window, const std::vector<PaylineConfig::Line>& lines) const;

private:
    Window GetWindow(const StopIndexes& stops) const;
    Line GetLine(const PaylineConfig::Line& payline, const StopIndexes& stops, const Window& window) const;
    // Where it is kept if it shows a row, else null.
    MultiLineMatchInfo*
    AddLine(CoreMultiLineCheckResult& result, const PaylineConfig::Line& payline, const Line& line) const;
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

    static bool IsMatchJackpot(SymbolType type); // lights up wherever it lands

private:
    Window GetWindow(const ReelSymbols& symbols) const;
};

// The same, with a second pass that lights up the special symbols. Hypes by the strips, as most machines do.
class CoreMultiRowRandomSymbolChecker : public CoreMultiLineVolatileSymbolCheck {
public:
    using CoreMultiLineVolatileSymbolCheck::CoreMultiLineVolatileSymbolCheck;
    CoreMultiLineCheckResult
    CheckResultWithReelSymbolList(const StopIndexes& stops, const ReelSymbols& symbols) const override;
    bool ShouldHype(CoreSpinResult& result, int reel) const override {
        return CoreMultiLineChecker::ShouldHype(result, reel);
    }
};
