#pragma once
#include "tools/simulate/Simulation.h"

#include <optional>

// Somebody who has just installed the game and presses nothing but SPIN, in one machine. It is the game
// itself that sets the first bet and raises it with new levels, pays for these, and controls the returns;
// only the scene is missing. Each player begins a new game: the one before must be gone.
class NewPlayer : public Simulation {
public:
    // The seed decides all that the game draws, also which of its first seeds the machine begins with, unless
    // that is given.
    NewPlayer(
        const std::string& machine,
        std::uint32_t seed,
        std::optional<std::uint32_t> machineSeed = std::nullopt);
    ~NewPlayer() override;

    bool CanSpin() const; // has enough credits for the bet
    Round Spin();

    std::uint64_t Bet() const override;

private:
    void PayBet() override;
    void AddWin(std::uint64_t credits) override;

    std::unique_ptr<engine::Node> _times; // for which texts would count: with each win the game asks for them
};
