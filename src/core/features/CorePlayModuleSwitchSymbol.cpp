/*
 * Rolls new symbols for a winning line. Enter switches the result that started the game, and the
 * check after each later spin either switches that spin's result in place or leaves the game.
 * GetWinAmount works on the machine's current result, so it has to follow the switch.
 */
#include "core/features/CorePlayModuleSwitchSymbol.h"

#include "core/spin/CoreUtility.h"
#include "utility/TypeUtility.h"

namespace {

bool IsSymbolTriggerSwitchSymbol(const MachineConfig& config, const std::string& symbol) {
    const SymbolType type = config.SymbolConfig.GetSymbolType(config.SymbolConfig.GetSymbol(symbol));
    // Compared by type, so a symbol of another name but the same type counts too.
    return std::ranges::any_of(config.BasicConfig.SymbolSwitchTriggerNames, [&](const std::string& name) {
        return TypeUtility::GetEnumFromString(name, SymbolType::Wild) == type;
    });
}

std::vector<CoreSymbol> FindTriggerSymbols(const CoreSpinResult& result) {
    return CoreHelper::GetSymbolForPaylineStopIndexes(
        result, [&](const std::string& name) { return IsSymbolTriggerSwitchSymbol(result.Config(), name); });
}

} // namespace

bool CorePlayModuleSwitchSymbol::CheckTriggerSwitchSymbol(
    CoreMachine& machine, const CoreSpinResult& result) {
    const int needed = machine.Config().BasicConfig.SymbolSwitchTriggerCount;
    // A needed count of 0 turns the game off; otherwise any win would reach it.
    return needed != 0 && result.Type == SpinResultType::Win &&
        std::ssize(FindTriggerSymbols(result)) >= needed;
}

void CorePlayModuleSwitchSymbol::SwitchSymbols(CoreSpinResult& result) {
    // Noted before FillSwitchSymbols gives the result its new symbols.
    _triggerPayoutData = result.Payout();
    _triggerSymbols = FindTriggerSymbols(result);
    PerReel<CoreSymbol> symbols = result.SymbolList;
    for (CoreSymbol& symbol : symbols)
        symbol.Data = &Roll(*symbol.Data);
    result.FillSwitchSymbols(symbols);
}

std::uint64_t CorePlayModuleSwitchSymbol::GetWinAmount(std::uint64_t bet) const {
    const std::shared_ptr<CoreSpinResult>& result = _coreMachine.SpinResult();
    if (!result)
        return 0;
    result->FeedBetAndWinAmount(bet);
    return result->WinAmount;
}

const SymbolData& CorePlayModuleSwitchSymbol::Roll(const SymbolData& symbol) {
    // Probabilities and names are parallel lists: drawing index 1 picks the second name.
    const int index = RollHelper(symbol.switchSymbolProbs).RollAnyIndex(_coreMachine.Roller());
    return *_machineConfig.SymbolConfig.GetSymbolData(symbol.switchSymbolNames[index]);
}

void CorePlayModuleSwitchSymbol::CheckSwitchSmallGameStateFront(CoreSpinResult& result) {
    if (CheckTriggerSwitchSymbol(_coreMachine, result))
        SwitchSymbols(result);
    else
        _coreMachine.ChangeSmallGameState(SmallGameState::None);
}
