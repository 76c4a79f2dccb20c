#pragma once
#include "core/spin/CoreMachine.h"
#include "core/spin/ICoreGenerator.h"

#include <memory>

// How a machine plays while it is in one state: the normal game, or a bonus game.
class CorePlayModule {
public:
    CorePlayModule(
        SmallGameState state, CoreMachine& machine, ICoreGenerator& generator, SmallGameMomentType moments)
        : _machine(machine), _generator(generator), _state(state), _moments(moments) {}
    virtual ~CorePlayModule() = default;

    SmallGameState CurrentSmallGameState() const { return _state; }

    virtual std::shared_ptr<CoreSpinResult> SpinHandler(const std::shared_ptr<CoreSpinInput>& input) {
        return _generator.Roll(input);
    }
    // The symbol that free spins put on the second reel, on machines that switch it before they begin.
    virtual const SymbolData* GetFixedSymbolData() const { return nullptr; }
    virtual bool ShouldRespin() const { return false; } // the next spin is one of the bonus game
    virtual void Enter() {}
    virtual void Exit() {}
    virtual void TryStartRound() {}
    virtual void StartRespin() {}

    // Whether the machine is in another state afterwards.
    bool CheckSwitchSmallGameState(CoreSpinResult& result, SmallGameMomentType moment);

protected:
    virtual bool CheckSwitchSmallGameStateFront(CoreSpinResult&) { return false; }
    virtual bool CheckSwitchSmallGameStateBehind(CoreSpinResult&) { return false; }

    CoreMachine& _machine;
    ICoreGenerator& _generator;

private:
    const SmallGameState _state;
    const SmallGameMomentType _moments; // when it is asked whether the state changes
};

namespace PlayModuleFactory {

// Null for a state that has no module.
std::unique_ptr<CorePlayModule>
CreatePlayModule(SmallGameState state, CoreMachine& machine, ICoreGenerator& generator);

} // namespace PlayModuleFactory
