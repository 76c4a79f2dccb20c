#pragma once
#include "core/spin/CoreMachine.h"
#include "core/spin/ICoreGenerator.h"

#include <functional>
#include <map>
#include <memory>
#include <string>
#include <vector>

// How a machine plays while it is in one state: the normal game, or a bonus game.
class CorePlayModule {
public:
    CorePlayModule(
        SmallGameState state, CoreMachine& machine, ICoreGenerator& generator, SmallGameMomentType moments)
        : _coreMachine(machine),
          _machineConfig(machine.Config()),
          _coreGenerator(generator),
          _currentSmallGameState(state),
          _momentType(moments) {}
    virtual ~CorePlayModule() = default;
    CorePlayModule(const CorePlayModule&) = delete;
    CorePlayModule& operator=(const CorePlayModule&) = delete;

    SmallGameState CurrentSmallGameState() const { return _currentSmallGameState; }
    const std::vector<CoreSymbol>& TriggerSymbols() const { return _triggerSymbols; }
    const PayoutData* TriggerPayoutData() const { return _triggerPayoutData; }
    virtual bool IsTriggerSmallGameState() const; // the last spin has started the state
    // Lights symbols up though the spin has won nothing.
    virtual bool IsShouldShowSymbolWinEffect() const { return false; }

    virtual std::shared_ptr<CoreSpinResult> SpinHandler(const std::shared_ptr<CoreSpinInput>& input) {
        return _coreGenerator.Roll(input);
    }
    // The symbol that free spins put on the second reel, on machines that switch it before they begin.
    virtual const SymbolData* GetFixedSymbolData() const { return nullptr; }
    virtual bool ShouldRespin() const { return false; } // the next spin is one of the bonus game
    // The machine's current result is the one that has started the state.
    virtual void Enter() {}
    virtual void Exit();
    virtual void TryStartRound() {} // before a spin that the player pays for
    virtual void StartRespin() {}   // after a respin was drawn

    // Changes the machine's state, if it is time for that, and tells whether it has. Asked before the win is
    // paid and after it; a bonus game that has been played asks once more.
    bool CheckSwitchSmallGameState(CoreSpinResult& result, SmallGameMomentType moment);

    // Actions that the machine may ask for by name. The first one of a name stays.
    void AddDelegateCache(const std::string& name, std::function<void()> action);
    void ExecuteDelegate(const std::string& name) const;

protected:
    virtual void CheckSwitchSmallGameStateFront(CoreSpinResult&) {}
    virtual void CheckSwitchSmallGameStateBehind(CoreSpinResult&) {}

    CoreMachine& _coreMachine;
    const MachineConfig& _machineConfig;
    ICoreGenerator& _coreGenerator;

    // What has started the bonus game, for its presentation.
    const PayoutData* _triggerPayoutData = nullptr;
    std::vector<CoreSymbol> _triggerSymbols;

private:
    const SmallGameState _currentSmallGameState;
    const SmallGameMomentType _momentType; // when it is asked whether the state changes
    std::map<std::string, std::function<void()>> _coreDelegateCache;
};

namespace PlayModuleFactory {

// Null for a state that has no module.
std::unique_ptr<CorePlayModule>
CreatePlayModule(SmallGameState state, CoreMachine& machine, ICoreGenerator& generator);

} // namespace PlayModuleFactory

// Questions that several modules ask.
namespace CorePlayModuleHelper {

bool IsSymbolTriggerFreeSpin(const MachineConfig& config, const std::string& symbol);
// One of the machine's FixWildSymbolNames; without any, a symbol of that type.
bool IsMatchFixWildSymbol(
    const MachineConfig& config, const CoreSymbol& symbol, SymbolType otherwise = SymbolType::Wild);
std::vector<int> FindFixWildReels(const CoreSpinResult& result, SymbolType otherwise = SymbolType::Wild);

// The visible symbols that are the first of the row; none without a row.
std::vector<CoreSymbol> GetTriggerSymbols(const CoreSpinResult& result, const PayoutData* trigger);

} // namespace CorePlayModuleHelper
