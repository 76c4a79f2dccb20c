#pragma once
#include "core/features/CorePlayModule.h"

// After a win with certain symbols each symbol on the line becomes another, by its own table, and the line
// pays what it shows then. The next spin stays in the game if it does the same. Machines may also switch the
// symbols of the spin that starts free spins, without entering the game.
class CorePlayModuleSwitchSymbol : public CorePlayModule {
public:
    CorePlayModuleSwitchSymbol(CoreMachine& machine, ICoreGenerator& generator)
        : CorePlayModule(SmallGameState::SwitchSymbol, machine, generator, SmallGameMomentType::Front) {}

    static bool CheckTriggerSwitchSymbol(CoreMachine& machine, const CoreSpinResult& result);

    void Enter() override { SwitchSymbols(*_coreMachine.SpinResult()); }
    std::uint64_t GetWinAmount(std::uint64_t bet) const; // of the switched symbols; the result keeps the bet

private:
    void CheckSwitchSmallGameStateFront(CoreSpinResult& result) override;

    void SwitchSymbols(CoreSpinResult& result);
    const SymbolData& Roll(const SymbolData& symbol);
};
