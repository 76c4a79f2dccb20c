#pragma once
#include "core/spin/CoreSymbol.h"
#include "tables/ReelData.h"
#include "utility/RollHelper.h"

#include <memory>
#include <optional>
#include <span>
#include <vector>

class BasicConfig;
class SymbolConfig;

// The strip of a reel: symbols in a ring, with all that generators look up in it. Stops count from 0.
class SingleReel {
public:
    static constexpr int kMostStops = 128;

    // The strip of a column of the Reel sheet, counted from 1.
    SingleReel(int id, const ReelSheet& sheet, const BasicConfig& basic, const SymbolConfig& symbols);

    int Id() const { return _id; }
    int SymbolCount() const { return static_cast<int>(_symbols.size()); } // stops
    int GetSymbol(int stop) const { return _symbols[stop]; }              // its number
    std::span<const int> Symbols() const { return _symbols; }             // one for each stop

    // Wilds that generators may put on the line, one entry for each stop; payout rows weigh them in this
    // order. The other list lacks blanks that slide away.
    std::span<const int> WildSymbols() const { return _wildSymbols; }
    std::span<const int> NonWildSymbols() const { return _nonWildSymbols; }
    std::span<const int> WildNeighborStops() const { return _wildNeighborStops; } // with a wild in the window
    std::span<const int> NonWildNeighborStops() const { return _nonWildNeighborStops; }

    std::span<const int> GetStopIndexes(int symbol) const { return _stops[symbol]; } // ascending
    bool IsContainAnySymbol(SymbolSet symbols) const { return (_contained & symbols).any(); }

    // A stop moved by less than a whole turn.
    int GetNeighborStopIndex(int stop, int offset) const {
        const int moved = stop + offset;
        return moved < 0 ? moved + SymbolCount() : moved >= SymbolCount() ? moved - SymbolCount() : moved;
    }
    int GetNeighborStopIndex(int stop, SpinDirection direction) const {
        return GetNeighborStopIndex(stop, static_cast<int>(direction));
    }
    int GetStopOffset(int offset) const; // between -1 and the length - 2
    std::array<int, 3> GetVisibleStopIndexes(int stop) const {
        return {GetNeighborStopIndex(stop, -1), stop, GetNeighborStopIndex(stop, 1)};
    }

    // Stops whose window shows the symbol so many times, ascending.
    std::vector<int> GetSymbolNumStopIndexList(int symbol, int count) const;

    // Whether a blank at the stop gives way to the neighbour on that side, on machines with sliding symbols.
    bool ShouldSlideToNeighbor(int stop, SpinDirection direction) const;
    bool ShouldSlideToNeighbor(int stop) const;

    // Draw a stop, on machines that draw each reel by itself; empty on others.
    const RollHelper& NormalRollHelper() const { return _rollers[0]; }
    const RollHelper& LuckyRollHelper() const { return _rollers[1]; }
    const RollHelper& UnluckyRollHelper() const { return _rollers[2]; }
    const RollHelper& SmallgameRollHelper() const { return _rollers[3]; }

private:
    int _id;
    std::vector<int> _symbols, _wildSymbols, _nonWildSymbols, _wildNeighborStops, _nonWildNeighborStops;
    std::vector<std::vector<int>> _stops; // by symbol
    std::vector<bool> _slidesUp, _slidesDown;
    SymbolSet _contained;
    std::array<RollHelper, 4> _rollers;
};

// The reels of a machine.
class ReelConfig {
public:
    static constexpr const char* Name = "Reel";
    ReelConfig(std::shared_ptr<const ReelSheet> sheet, const BasicConfig& basic, const SymbolConfig& symbols);

    int ReelCount() const { return static_cast<int>(_reels.size()); }
    const SingleReel& GetSingleReel(int reel) const { return _reels[reel]; }
    const SingleReel& GetExtraReel() const { return *_extraReel; } // after the last one, for a bonus game
    const ReelSheet& Sheet() const { return *_sheet; }

    // What the stops show; kNoSymbol where there is none.
    PerReel<int> GetSymbols(const StopIndexes& stops) const;
    StopIndexes OffsetStopIndexes(const StopIndexes& stops, const PerReel<int>& offsets) const;
    CoreSymbol CreateCoreSymbol(int reel, int stop) const { return CreateCoreSymbol(_reels[reel], stop); }
    CoreSymbol CreateCoreSymbol(const SingleReel& reel, int stop) const;
    // The cells that the reel shows with the stop on its payline, in the order of their rows.
    std::vector<CoreSymbol> CreateVisibleSymbols(int reel, int stop) const;

private:
    std::shared_ptr<const ReelSheet> _sheet;
    const SymbolConfig& _symbols;
    std::vector<SingleReel> _reels;
    std::optional<SingleReel> _extraReel; // of machines whose bonus game has one
};
