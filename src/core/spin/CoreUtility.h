#pragma once
#include "core/spin/CoreSymbol.h"

#include <cstdint>
#include <functional>
#include <string>
#include <vector>

class BasicConfig;
class CoreSpinResult;
class MachineConfig;
struct PayoutData;

// How large a win is, from its ratio to the bet.
namespace PuzzleUtility {

WinType GetWinType(float winRatio);
NormalWinType GetNormalWinType(float winRatio);

} // namespace PuzzleUtility

namespace PayoutHelper {

float GetRatio(std::uint64_t bet, const BasicConfig& basic, const PayoutData& row); // some pay by the bet

// In double precision: a single one would pay 256 credits too much for 75 times 100,000,000.
inline std::uint64_t GetWinAmount(std::uint64_t normalizedBet, float ratio) {
    return static_cast<std::uint64_t>(static_cast<double>(normalizedBet) * ratio);
}

} // namespace PayoutHelper

// Multipliers of the symbols in one win. Those of added wilds add up, all others multiply, and symbols with a
// multiplier of 1 change nothing.
class SymbolMultiplier {
public:
    void Add(SymbolType type, int multiplier);
    float Apply(float ratio) const { return _factor == 0 ? ratio : ratio * _factor; }

private:
    float _factor = 0;
};

// Questions about symbols and results.
namespace CoreUtility {

using ReelSymbols = std::vector<std::vector<CoreSymbol>>; // the cells of each reel

bool IsSymbolMatch(const CoreSymbol& symbol, SymbolType type); // exactly; false for no symbol
std::vector<int> GetFullMatchReelIndexs(const ReelSymbols& reels, SymbolType type);
std::vector<int> GetCanMatchReelIndexs(const ReelSymbols& reels, SymbolType type);
int GetMatchSymbolCount(const ReelSymbols& reels, SymbolType type);
std::vector<std::vector<int>>
GetMatchRows(const ReelSymbols& reels, SymbolType type); // of each reel, from -1

// What a row pays on a line: its ratio, with the multipliers of the symbols that take part.
float GetReward(
    const MachineConfig& config,
    const PayoutData& row,
    const PerReel<int>& symbols,
    const PerReel<bool>& flags);

std::uint64_t GetNormalizedBetAmount(const MachineConfig& config, std::uint64_t bet); // per payline, on some
int GetSpinResultRowId(const CoreSpinResult& result);
int GetWinTypeThreshold(WinType type); // the ratio from which on it counts; for a normal win, as a high one
SpinDirection ReverseDirection(SpinDirection direction);
// Those that pass, each at its reel, to be held in another spin.
PerReel<CoreSymbol>
FetchSymbols(const PerReel<CoreSymbol>& symbols, const std::function<bool(const CoreSymbol& symbol)>& test);

} // namespace CoreUtility

// Symbols that players see, by a test of their names.
namespace CoreHelper {

using NameTest = std::function<bool(const std::string& name)>;

int GetIndexCountForAllVisibleStopIndexes(
    const MachineConfig& config, const StopIndexes& stops, const NameTest& test);
std::vector<CoreSymbol> GetSymbolForPaylineStopIndexes(const CoreSpinResult& result, const NameTest& test);
std::vector<CoreSymbol>
GetSymbolsForAllVisibleStopIndexes(const CoreSpinResult& result, const NameTest& test); // first the payline

} // namespace CoreHelper
