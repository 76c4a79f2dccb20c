#pragma once
#include "core/features/CorePlayModule.h"
#include "core/features/CoreSmallGameBase.h"

#include <span>

class BasicConfig;

// A bonus game: how its spins are played, what starts it, and what decides its rounds. Any of these may be
// missing.
struct SmallGame {
    SmallGameState State;

    std::unique_ptr<CorePlayModule> (*Module)(CoreMachine&, ICoreGenerator&) = nullptr;
    // After a spin of the normal game, on machines that offer the state. May draw from the machine's
    // generator.
    bool (*IsTriggered)(CoreMachine&, const CoreSpinResult&) = nullptr;

    std::unique_ptr<CoreSmallGameBase> (*Core)() = nullptr;
    // Which machines have the core; none for those that list the state among their SmallGameTypes.
    bool (*IsOffered)(const BasicConfig&) = nullptr;
};

// All bonus games, in the order in which those of one spin are played. A new one is one line there.
std::span<const SmallGame> AllSmallGames();

// Whether the machine offers the state and the spin starts it.
bool IsSmallGameTriggered(SmallGameState state, CoreMachine& machine, const CoreSpinResult& result);
