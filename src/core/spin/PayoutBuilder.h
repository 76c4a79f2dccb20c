#pragma once
#include "core/spin/CoreSpinInput.h"
#include "core/spin/PayoutConfig.h"
#include "core/spin/ReelConfig.h"

#include <array>
#include <span>
#include <vector>

class CoreChecker;
class MachineConfig;

// Chooses stops so that the payline shows a row and no row that stands before it in the table.
class PayoutBuilder {
public:
    PayoutBuilder(const MachineConfig& config, const CoreChecker* checker, IRandomGenerator& roller);

    struct Order {
        const PimRow& Row;
        SpinResultType Type;              // a win, or a near hit that is moved off the line afterwards
        const PerReel<CoreSymbol>& Fixed; // symbols that stay
        const CoreSpinSymbolRestriction* Restriction = nullptr;
        PerReel<bool>& MatchFlags; // set for the reels that belong to the row
    };
    StopIndexes Build(const Order& order);

    // Stops on which a symbol shows exactly as often as the row asks, anywhere in the windows. Machines with
    // several lines have no checker for one, and need no more than this.
    StopIndexes PayoutUnorderedHandler(
        const PimRow& row, const PerReel<CoreSymbol>& fixed, int reelCount, bool isOneLine);

    int RollStopIndex(int reel, int symbol);                   // any of its stops
    int RollStopIndex(int reel, std::span<const int> symbols); // of one of them that the reel has
    // A wild by the weights that a row gives to those on the reel. What they leave below 1 gives kNoSymbol,
    // or the last one with a weight if there must be one.
    int RollWild(const PimRow& row, int reel, bool isNeeded = false);

    // Wild cherries that stand beside the line help there. Set by the last win.
    bool WildCherryCanHelp = false;

private:
    // One entry for each stop, so that frequent ones are picked more often.
    using Symbols = InlineVector<int, SingleReel::kMostStops>;
    using Reels = std::vector<int>;

    void PayoutAnyHandler(const Order& order, StopIndexes& stops);
    void AvoidOtherRows(const PimRow& row, StopIndexes& stops);
    Reels FillAnyCountSymbols(const Order& order, StopIndexes& stops);
    void FillRest(const Order& order, StopIndexes& stops, bool avoidsCherries);
    int
    RollJackpotStop(const Order& order, const StopIndexes& stops, int reel, int& remaining, int reelsLeft);
    void RollWilds(const Order& order, StopIndexes& stops, Reels reels);
    int RollSingleWild(const Order& order, const StopIndexes& stops, int reel);
    void PutWildsOnPayline(const PimRow& wanted, StopIndexes& stops, SymbolSet wilds, bool keepsOneOff);

    bool Passes(const PimRow& row, const StopIndexes& stops) const;
    // Symbols whose stops have all failed leave the list.
    int RollSingleStopIndex(const PimRow& row, const StopIndexes& stops, int reel, Symbols& symbols);
    Symbols SymbolsOf(int reel, SymbolSet wanted) const;
    const SingleReel& Reel(int reel) const;

    const MachineConfig& _config;
    const CoreChecker* _checker;
    IRandomGenerator& _roller;
    // Stops of a reel by how often a symbol shows there, for symbols of unordered rows.
    using CountTable = std::array<std::vector<int>, CoreDefine::UnorderSymbolCount + 1>;
    std::vector<std::vector<CountTable>> _countTables; // by reel and symbol
};
