#pragma once
#include "core/spin/CoreSymbol.h"
#include "core/spin/PayoutConfig.h"

#include <vector>

// What a checker found on the one payline of a machine.
struct CoreCheckResult {
    SpinResultType Type = SpinResultType::None;
    const PimRow* Payout = nullptr;  // of a win
    const PimRow* NearHit = nullptr; // of a near hit
    PerReel<bool> MatchFlags;        // reels that take part

    const PimRow* Row() const { return Payout ? Payout : NearHit; }
    // While a symbol is held on the line, some wins pass as a near hit or as a loss.
    bool CanBeNearHit(bool hasFixedSymbol) const {
        return Type != SpinResultType::Win || IsLetThrough(hasFixedSymbol);
    }
    bool CanBeLoss(bool hasFixedSymbol) const {
        return Type == SpinResultType::Loss || IsLetThrough(hasFixedSymbol);
    }

private:
    bool IsLetThrough(bool hasFixedSymbol) const {
        return hasFixedSymbol && Payout && Payout->Payout->nearHitOrLossForFixWild;
    }
};

// One line of a machine that shows a payout row.
struct MultiLineMatchInfo {
    int LineId = 0; // of the payline
    // Rows of each reel that belong to it, counted from the stop.
    PerReel<InlineVector<int, CoreDefine::PaylineHorizonCount>> ReelPayline;
    StopIndexes Stops;                  // what the line shows on each reel
    const PayoutData* Payout = nullptr; // null for symbols that are lit up without paying
    ::PayoutType PayoutType = ::PayoutType::All;
    PerReel<bool> MatchFlags;
    float Reward = 0; // a multiple of the normalised bet

    // Cells that light up together without paying.
    static MultiLineMatchInfo OfSpecialSymbols(
        const StopIndexes& stops,
        const std::vector<std::vector<CoreSymbol>>& reels,
        bool (*isSpecial)(SymbolType type));
};

// What a checker found on the lines of a machine.
class CoreMultiLineCheckResult {
public:
    using Infos = std::vector<MultiLineMatchInfo>;

    SpinResultType Type = SpinResultType::None;
    Infos LineWins;     // in the order of the lines
    Infos NearHitInfos; // rows that lines show which don't pay
    float PayoutReward = 0, NearHitReward = 0;
    std::vector<WinType> WinTypes; // that machines with special symbols add

    // Wins are presented in passes: first the lines, then special symbols.
    const Infos& PayoutInfos() const { return _pass == 0 ? LineWins : _laterPasses[_pass - 1]; }
    void NextIndex() { _pass = std::min(_pass + 1, static_cast<int>(_laterPasses.size())); }
    void AddPayoutInfoList(Infos infos) { _laterPasses.push_back(std::move(infos)); }

    void RefreshResult(); // type and rewards from the infos

private:
    std::vector<Infos> _laterPasses;
    int _pass = 0;
};
