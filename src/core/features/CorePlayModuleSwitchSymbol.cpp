#include "core/features/CorePlayModuleSwitchSymbol.h"

#include "core/spin/CoreUtility.h"

namespace {

std::vector<CoreSymbol> FindTriggerSymbols(const CoreSpinResult& result) {
    return CoreHelper::GetSymbolForPaylineStopIndexes(result, [&](const std::string& name) {
        return CorePlayModuleHelper::IsSymbolTriggerSwitchSymbol(result.Config(), name);
    });
}

} // namespace

bool CorePlayModuleSwitchSymbol::CheckTriggerSwitchSymbol(
    CoreMachine& machine, const CoreSpinResult& result) {
    const int needed = machine.Config().BasicConfig.SymbolSwitchTriggerCount;
    return needed != 0 && result.Type == SpinResultType::Win &&
        std::ssize(FindTriggerSymbols(result)) >= needed;
}

void CorePlayModuleSwitchSymbol::SwitchSymbols(CoreSpinResult& result) {
    _triggerPayoutData = result.Payout();
    _triggerSymbols = FindTriggerSymbols(result);
    PerReel<CoreSymbol> symbols = result.SymbolList;
    for (CoreSymbol& symbol : symbols)
        symbol.Data = &Roll(*symbol.Data);
    result.FillSwitchSymbols(symbols);
}

const SymbolData& CorePlayModuleSwitchSymbol::Roll(const SymbolData& symbol) {
    const int index = RollHelper(symbol.switchSymbolProbs).RollAnyIndex(_coreMachine.Roller());
    return *_machineConfig.SymbolConfig.GetSymbolData(symbol.switchSymbolNames[index]);
}

bool CorePlayModuleSwitchSymbol::CheckSwitchSmallGameStateFront(CoreSpinResult& result) {
    _coreMachine.SaveLastSmallGameState();
    if (CheckTriggerSwitchSymbol(_coreMachine, result)) {
        SwitchSymbols(result);
        return false;
    }
    _coreMachine.ChangeSmallGameState(SmallGameState::None);
    return true;
}

void CorePlayModuleSwitchSymbol::Exit() {
    _triggerPayoutData = nullptr;
    _triggerSymbols.clear();
}
