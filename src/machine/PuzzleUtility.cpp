/*
 * Answers questions about a symbol from the tables in the machine's configuration, and picks a
 * reel's pair out of a flat list of numbers. The narrower checks build on one another, so a change
 * to the strong sound check also reaches the special symbol and effect checks. Nothing is kept
 * between calls.
 */
#include "machine/PuzzleUtility.h"

#include "core/spin/MachineConfig.h"

namespace {

// The symbol's data gives an index, which picks the entry in the table of the type. The data
// pointer is dereferenced, so it must not be null.
bool IsMatch(const MachineConfig& config, const CoreSymbol& symbol, SymbolType type) {
    const SymbolConfig& symbols = config.SymbolConfig;
    return symbols.GetMatching(type)[symbols.GetSymbol(*symbol.Data)];
}

} // namespace

bool PuzzleUtility::CanSmallGameStateHype(SmallGameState state) {
    switch (state) {
    case SmallGameState::None:
    case SmallGameState::Wheel:
    case SmallGameState::ReSpinRatio:
    case SmallGameState::RandomSpin:
    case SmallGameState::DemonHunter:
    case SmallGameState::MineCar:
    case SmallGameState::Cornucopia:
        return true;
    // A state added later gets no suspense until it is listed above.
    default:
        return false;
    }
}

bool PuzzleUtility::IsSpecialSymbol(const MachineConfig& config, const CoreSymbol& symbol) {
    return CanPlaySpecialNormalSymbolSound(config, symbol) || CanPlaySpecialStrongSymbolSound(config, symbol);
}

bool PuzzleUtility::CanPlaySpecialNormalSymbolSound(const MachineConfig& config, const CoreSymbol& symbol) {
    const SymbolConfig& symbols = config.SymbolConfig;
    return symbols.GetWilds()[symbols.GetSymbol(*symbol.Data)] || symbol.Data->name == "High7";
}

bool PuzzleUtility::CanPlaySpecialStrongSymbolSound(const MachineConfig& config, const CoreSymbol& symbol) {
    return IsMatch(config, symbol, SymbolType::Bonus) || IsMatch(config, symbol, SymbolType::Jackpot);
}

bool PuzzleUtility::IsBonusSymbol(const MachineConfig& config, const CoreSymbol& symbol) {
    return IsMatch(config, symbol, SymbolType::Bonus);
}

bool PuzzleUtility::CanPlaySpecialSymbolEffect(const MachineConfig& config, const CoreSymbol& symbol) {
    // Bonus and jackpot symbols pass on every machine, wilds only where the setting allows it.
    return CanPlaySpecialStrongSymbolSound(config, symbol) ||
        (config.BasicConfig.CanPlaySpecialSymbolEffect && IsMatch(config, symbol, SymbolType::Wild));
}

bool PuzzleUtility::CheckSpecialSymbol(
    const MachineConfig& config, const CoreSymbol& symbol, bool isPayline) {
    return isPayline || config.Name != "M9" || !IsMatch(config, symbol, SymbolType::Bonus);
}

// Reel 1 reads entries 2 and 3, so the list needs at least four; with three the result is the zero
// vector.
engine::Vec2 PuzzleUtility::OfReel(const std::vector<float>& values, int reel) {
    const std::size_t x = 2 * static_cast<std::size_t>(reel);
    return x + 1 < values.size() ? engine::Vec2{values[x], values[x + 1]} : engine::Vec2();
}
