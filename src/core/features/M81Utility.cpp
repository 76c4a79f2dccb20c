/*
 * Recognises the symbols that M81's respins hold and works out their pay.
 */
#include "core/features/M81Utility.h"

#include "core/spin/CoreUtility.h"

bool M81Utility::IsMatchBonusOrWild(const CoreSymbol& symbol) {
    return CoreUtility::IsSymbolMatch(symbol, SymbolType::Wild) ||
        CoreUtility::IsSymbolMatch(symbol, SymbolType::BonusBet);
}

std::uint64_t M81Utility::GetBonusBet(const CoreSymbol& symbol, std::uint64_t bet) {
    // BetRatio is in percent: 200 pays double the bet.
    return static_cast<std::uint64_t>(symbol.BetRatio / 100 * static_cast<float>(bet));
}
