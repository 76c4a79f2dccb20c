/*
 * Decides from a spin's result whether certain bonus games start, and collects the symbols that
 * started them. The static checks can be asked without a module. The FindTriggerSymbols overrides
 * run when Enter of the base template is called, and hand back copies of the symbols in a vector
 * of their own.
 */
#include "core/features/BonusGameModules.h"

#include "core/features/CoreDeluxeVagas.h"
#include "core/features/CoreMineCar.h"
#include "core/spin/CoreUtility.h"
#include "core/spin/SmallGameConfigs.h"

#include <ranges>

namespace {

bool IsBonus(const CoreSymbol& symbol) {
    return IsMatchSymbolType(symbol.Data->symbolType, SymbolType::Bonus);
}

// Goes through the reels one after another, so the symbols come out grouped by reel, in the order
// of each reel's list.
std::vector<CoreSymbol> FindSymbols(const CoreSpinResult& result, SymbolType type) {
    std::vector<CoreSymbol> found;
    for (const CoreSymbol& symbol : std::views::join(result.ReelSymbolList)) {
        if (CoreUtility::IsSymbolMatch(symbol, type))
            found.push_back(symbol);
    }
    return found;
}

} // namespace

bool CorePlayModuleDollarRoll::CheckTiggerDollarRoll(CoreMachine& machine, const CoreSpinResult& result) {
    const auto* config = machine.Config().GetSmallGameConfig<DollarRollConfig>(SmallGameState::DollarRoll);
    // A machine without a configuration for this game never starts it, and the pointer has to be
    // tested before TrigPayoutId is read.
    return config && result.HasPayout(config->TrigPayoutId);
}

// Takes the whole SymbolList whatever the types in it, because a payout row starts this game and
// not a kind of symbol.
std::vector<CoreSymbol> CorePlayModuleDollarRoll::FindTriggerSymbols(const CoreSpinResult& result) const {
    return {result.SymbolList.begin(), result.SymbolList.end()};
}

bool CorePlayModuleDoubleDices::CheckTiggerDoubleDices(CoreMachine&, const CoreSpinResult& result) {
    return std::ranges::any_of(result.SymbolList, IsBonus);
}

std::vector<CoreSymbol> CorePlayModuleDoubleDices::FindTriggerSymbols(const CoreSpinResult& result) const {
    return CoreHelper::GetSymbolsForAllVisibleStopIndexes(result, [&](const std::string& name) {
        return IsMatchSymbolType(
            _machineConfig.SymbolConfig.GetSymbolData(name)->symbolType, SymbolType::Bonus);
    });
}

// The reels that have won free spins, else the bonus bets that have won respins.
std::vector<CoreSymbol> CorePlayModuleDeluxeVagas::FindTriggerSymbols(const CoreSpinResult& result) const {
    if (CoreDeluxeVagas::GetFreeSpinTimes(result) <= 0)
        return FindSymbols(result, SymbolType::BonusBet);
    std::vector<CoreSymbol> symbols;
    // Each reel found here is copied as a whole, so the symbols of a reel that is only partly
    // Bonus stay out.
    for (const int reel : CoreUtility::GetFullMatchReelIndexs(result.ReelSymbolList, SymbolType::Bonus))
        std::ranges::copy(result.ReelSymbolList[reel], std::back_inserter(symbols));
    return symbols;
}

std::vector<CoreSymbol> CorePlayModuleDemonHunter::FindTriggerSymbols(const CoreSpinResult& result) const {
    return FindSymbols(result, SymbolType::Bonus);
}

std::vector<CoreSymbol> CorePlayModuleMineCar::FindTriggerSymbols(const CoreSpinResult& result) const {
    const bool hasFreeSpins = CoreMineCar::GetTrigleFreeSpinTimes(_coreMachine, result) > 0;
    // Bonus symbols that have won no free spins are not reported, even if some are on the reels.
    return hasFreeSpins ? FindSymbols(result, SymbolType::Bonus) : std::vector<CoreSymbol>();
}

// The horn alone may hide a jackpot.
std::vector<CoreSymbol> CorePlayModuleCornucopia::FindTriggerSymbols(const CoreSpinResult& result) const {
    const auto* config = _machineConfig.GetSmallGameConfig<CornucopiaConfig>(SmallGameState::Cornucopia);
    std::vector<CoreSymbol> symbols;
    std::ranges::copy_if(std::views::join(result.ReelSymbolList), std::back_inserter(symbols), IsBonus);
    // The count must be exact, as in CoreCornucopia::CalculateAllRoundResult, which chooses
    // between free spins and a jackpot by the same comparison. If BonusCount were 3, both two and
    // four bonus symbols would give the BonusWild symbols instead.
    return std::ssize(symbols) == config->BonusCount ? symbols : FindSymbols(result, SymbolType::BonusWild);
}
