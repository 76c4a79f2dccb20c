#pragma once
#include "core/features/CorePlayModule.h"

// Machines may list this state, but no spin enters it: jackpots are paid with the win.
class CorePlayModuleJackpot : public CorePlayModule {
public:
    CorePlayModuleJackpot(CoreMachine& machine, ICoreGenerator& generator)
        : CorePlayModule(SmallGameState::Jackpot, machine, generator, SmallGameMomentType::Front) {}
};
