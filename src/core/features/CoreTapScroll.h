#pragma once
#include "core/features/CoreSmallGameBase.h"

#include <span>

class TapBoxConfig;

ENUM(TapScrollBonus, Step, Double, Bet, StepAndRate)

// What a scroll holds.
struct TapScrollResult {
    TapScrollBonus bonus = TapScrollBonus::Step;
    float bet = 0; // prize; a multiple of the bet, of which only whole ones count
    int step = 0;  // further picks
};

// Scrolls on a map: each that the player picks holds a prize, further picks with one, or doubles all. It is
// drawn when it is picked.
class CoreTapScroll : public CoreOfState<::SmallGameState::TapScroll> {
public:
    static constexpr int ScrollStep = 3;   // picks at the start
    static constexpr int TotalButton = 13; // scrolls

    void Init(CoreMachine& machine) override;
    bool CheckTriggerSmallGame(CoreMachine& machine) const override {
        return machine.SmallGameState() == ::SmallGameState::TapBox; // it has no state of its own
    }
    std::optional<MachineTestIndieGameResult>
    SimulateUserPlay(CoreMachine& machine, std::uint64_t betAmount) override;

    // After so many picks. Only one scroll of a game doubles. Nothing if the odds of prizes have a gap.
    std::optional<TapScrollResult> StartTapGame(int curTime, bool doubled);
    static std::uint64_t GetWinAmount(std::span<const TapScrollResult> results, std::uint64_t normalizedBet);
    static std::string GetCustomData(std::span<const TapScrollResult> results);

private:
    CoreMachine* _machine = nullptr;
    const TapBoxConfig* _basicConfig = nullptr; // of the machine
};
