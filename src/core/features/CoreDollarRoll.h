#pragma once
#include "core/features/CoreSmallGameBase.h"

#include <vector>

class DollarRollConfig;

// The bills of a ladder, from the first step on.
struct DollarRollResult {
    static constexpr int kDouble = 1001; // as the last entry: all others count twice

    std::vector<int> Bets;
    bool Double() const { return Bets.back() == kDouble; }
};

// Ladders of bills, each drawn when the player rolls it. The player takes what it is worth, or rolls again.
class CoreDollarRoll : public CoreOfState<::SmallGameState::DollarRoll> {
public:
    static constexpr int kMostRolls = 4; // the last one counts in any case

    void Init(CoreMachine& machine) override;

    DollarRollResult TryRollBet() const;
    static std::uint64_t TakeOffer(const DollarRollResult& result); // in bets
    std::uint64_t BetFactor() const; // by symbols of the spin that has started the game

    // Rolls again as long as a ladder has a single bill.
    std::optional<MachineTestIndieGameResult>
    SimulateUserPlay(CoreMachine& machine, std::uint64_t betAmount) override;

private:
    int TryGetBetCount() const;
    int Draw(const std::vector<float>& chances) const; // an index
    void GetNextBet(std::vector<int>& bets) const;

    CoreMachine* _machine = nullptr;
    const DollarRollConfig* _basicConfig = nullptr;
};
