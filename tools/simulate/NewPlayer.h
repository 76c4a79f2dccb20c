#pragma once
#include "tools/simulate/Simulation.h"

#include <optional>

// A player's visit to a machine, who presses nothing but SPIN. It is the game itself that sets the first bet
// and raises it with new levels, pays for these, and controls the returns; only the scene is missing. There
// is one visit at a time: the one before must be gone.
class MachineVisit : public Simulation {
public:
    explicit MachineVisit(const std::string& machine);
    ~MachineVisit() override;

    bool CanSpin() const; // has enough credits for the bet
    Round Spin();         // once in the special mode, if the machine has one

    std::uint64_t Bet() const override;

private:
    void PayBet() override;
    void AddWin(std::uint64_t credits) override;

    std::unique_ptr<engine::Node> _times; // for which texts would count: with each win the game asks for them
};

// The first visit of somebody who has just installed the game: each begins a new game.
class NewPlayer : public MachineVisit {
public:
    // The seed decides all that the game draws, also which of its first seeds the machine begins with, unless
    // that is given.
    NewPlayer(
        const std::string& machine,
        std::uint32_t seed,
        std::optional<std::uint32_t> machineSeed = std::nullopt);
};
