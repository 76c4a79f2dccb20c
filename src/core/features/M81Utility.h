#pragma once
#include <cstdint>

struct CoreSymbol;

// M81's respins hold wilds and bonus bets. They are played on a grid of 15 cells, five in a row from the
// highest one on; in results a reel lists its symbols from the lowest.
namespace M81Utility {

constexpr int Columns = 5, Rows = 3, Cells = Columns * Rows;

constexpr int GetReelIndexByIndex(int cell) {
    return cell % Columns;
}
constexpr int GetSymbolIndexByIndex(int cell) {
    return Rows - 1 - cell / Columns;
}
constexpr int GetIndexByReelIndexAndSymbolIndex(int reel, int symbol) {
    return reel + (Rows - 1 - symbol) * Columns;
}

bool IsMatchBonusOrWild(const CoreSymbol& symbol);

// What such a symbol pays in the end, unless that is a jackpot.
std::uint64_t GetBonusBet(const CoreSymbol& symbol, std::uint64_t bet);

} // namespace M81Utility
