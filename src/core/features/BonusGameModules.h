/*
 * Connects several bonus games to the machine's states through one template, which passes its
 * state to CorePlayModule. Enter stores the symbols that a subclass finds in the current spin
 * result, and the front check later moves the machine on to NextState. A new game of this kind
 * therefore needs little more than its state and its own FindTriggerSymbols.
 */
#pragma once
#include "core/features/CorePlayModule.h"

// Bonus games whose rounds a core has decided when they begin. Their modules only hold the machine in the
// state until the game has been played, and tell which symbols have started it.
template <SmallGameState State>
class CorePlayModuleOfBonus : public CorePlayModule {
public:
    CorePlayModuleOfBonus(CoreMachine& machine, ICoreGenerator& generator)
        : CorePlayModule(State, machine, generator, SmallGameMomentType::Front) {}

    // Reads the result through the pointer without a test, so the machine must already have a spin
    // result when the state is entered.
    void Enter() override { _triggerSymbols = FindTriggerSymbols(*_coreMachine.SpinResult()); }

protected:
    // A subclass that doesn't override this enters its state with an empty list of trigger
    // symbols.
    virtual std::vector<CoreSymbol> FindTriggerSymbols(const CoreSpinResult&) const { return {}; }
    // None takes the machine out of the bonus state; a game that leads on to another state would
    // override this.
    virtual SmallGameState NextState(const CoreSpinResult&) const { return SmallGameState::None; }

private:
    void CheckSwitchSmallGameStateFront(CoreSpinResult& result) override {
        _coreMachine.ChangeSmallGameState(NextState(result));
    }
};

// A certain payout row starts it.
class CorePlayModuleDollarRoll : public CorePlayModuleOfBonus<SmallGameState::DollarRoll> {
public:
    using CorePlayModuleOfBonus::CorePlayModuleOfBonus;
    // Static, so that it can be asked before a module has entered its state.
    static bool CheckTiggerDollarRoll(CoreMachine& machine, const CoreSpinResult& result);

private:
    std::vector<CoreSymbol> FindTriggerSymbols(const CoreSpinResult& result) const override;
};

// Each bonus symbol on the payline starts it, also without a win.
class CorePlayModuleDoubleDices : public CorePlayModuleOfBonus<SmallGameState::DoubleDices> {
public:
    using CorePlayModuleOfBonus::CorePlayModuleOfBonus;
    static bool CheckTiggerDoubleDices(CoreMachine& machine, const CoreSpinResult& result);

private:
    std::vector<CoreSymbol> FindTriggerSymbols(const CoreSpinResult& result) const override;
};

// Starts under the same condition as the double dices, by calling their check, so a change to that
// check alters both games. It overrides no search for symbols and so records none.
class CorePlayModuleLuckyBucks : public CorePlayModuleOfBonus<SmallGameState::LuckyBucks> {
public:
    using CorePlayModuleOfBonus::CorePlayModuleOfBonus;
    static bool CheckTiggerLuckyBucks(CoreMachine& machine, const CoreSpinResult& result) {
        return CorePlayModuleDoubleDices::CheckTiggerDoubleDices(machine, result);
    }
};

class CorePlayModuleDeluxeVagas : public CorePlayModuleOfBonus<SmallGameState::DeluxeVegas> {
public:
    using CorePlayModuleOfBonus::CorePlayModuleOfBonus;

private:
    std::vector<CoreSymbol> FindTriggerSymbols(const CoreSpinResult& result) const override;
};

class CorePlayModuleDemonHunter : public CorePlayModuleOfBonus<SmallGameState::DemonHunter> {
public:
    using CorePlayModuleOfBonus::CorePlayModuleOfBonus;

private:
    std::vector<CoreSymbol> FindTriggerSymbols(const CoreSpinResult& result) const override;
};

// Records bonus symbols only if the result has also won free spins.
class CorePlayModuleMineCar : public CorePlayModuleOfBonus<SmallGameState::MineCar> {
public:
    using CorePlayModuleOfBonus::CorePlayModuleOfBonus;

private:
    std::vector<CoreSymbol> FindTriggerSymbols(const CoreSpinResult& result) const override;
};

class CorePlayModuleCornucopia : public CorePlayModuleOfBonus<SmallGameState::Cornucopia> {
public:
    using CorePlayModuleOfBonus::CorePlayModuleOfBonus;

private:
    std::vector<CoreSymbol> FindTriggerSymbols(const CoreSpinResult& result) const override;
};
