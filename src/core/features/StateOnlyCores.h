#pragma once
#include "core/features/CorePlayModuleFixWild.h"
#include "core/features/CoreSmallGameBase.h"

// Bonus games that consist of the machine's own spins, or of what its reels do. They only tell that one has
// begun; the play module and the machine scene do the rest.

struct CoreSlide : CoreOfState<::SmallGameState::Slide> {
    bool CheckTriggerSmallGame(CoreMachine& machine) const override {
        return machine.SpinResult() && machine.SpinResult()->ShouldSlide;
    }
};

struct CoreCollect : CoreOfState<::SmallGameState::Collect> {
    bool CheckTriggerSmallGame(CoreMachine& machine) const override {
        const CoreSpinResult& result = *machine.SpinResult();
        return result.CanCollect && !result.GetPayLineCollectList().empty();
    }
};

using CoreFreeRewind = CoreOfState<::SmallGameState::Rewind>;
using CoreSwitchSymbol = CoreOfState<::SmallGameState::SwitchSymbol>;
using CoreRandomSpin = CoreOfState<::SmallGameState::RandomSpin>;

// One whose machine is in its state or has just left it.
template <::SmallGameState State>
struct CoreOfLastState : CoreOfState<State> {
    bool CheckTriggerSmallGame(CoreMachine& machine) const override {
        return machine.SmallGameState() == State || machine.LastSmallGameState() == State;
    }
};
using CoreFreeSpin = CoreOfLastState<::SmallGameState::FreeSpin>;
using CoreRespinRadio = CoreOfLastState<::SmallGameState::ReSpinRatio>;

// One whose last spin has added wilds to those that are held.
template <::SmallGameState State>
struct CoreOfNewWilds : CoreOfState<State> {
    bool CheckTriggerSmallGame(CoreMachine& machine) const override {
        const auto* module = static_cast<const CorePlayModuleFixWild*>(machine.PlayModule(State));
        return !module->LastFixReelIndexList().empty();
    }
};
using CoreFixWild = CoreOfNewWilds<::SmallGameState::FixWild>;
using CoreMultiFixWild = CoreOfNewWilds<::SmallGameState::MultiFixWild>;
