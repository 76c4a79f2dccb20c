#pragma once
#include "core/spin/CoreMachine.h"

#include <optional>
#include <string>

struct MachineTestIndieGameResult {
    std::uint64_t WinAmount = 0; // credits
    std::string CustomData;      // the course of the game, for people
    bool IsJackpotWin = false;   // one of its spins has won a jackpot
};

// What a bonus game decides: all its rounds, drawn from the machine's generator before the first is shown.
// Views only replay them, and ask for the next one where the player has a choice.
class CoreSmallGameBase {
public:
    explicit CoreSmallGameBase(::SmallGameState state) : SmallGameState(state) {}
    virtual ~CoreSmallGameBase() = default;
    CoreSmallGameBase(const CoreSmallGameBase&) = delete;
    CoreSmallGameBase& operator=(const CoreSmallGameBase&) = delete;

    const ::SmallGameState SmallGameState;

    virtual void Init(CoreMachine&) {}                               // once, when the machine is entered
    virtual bool CheckTriggerSmallGame(CoreMachine& machine) const { // whether it is to be played now
        return machine.SmallGameState() == SmallGameState;
    }
    virtual void CalculateAllRoundResult(CoreMachine&, std::uint64_t /*betAmount*/) { Reset(); }
    virtual void Reset() {}

    // A simple player plays the rounds that were calculated. Nothing for games that consist of the machine's
    // own respins. Prizes go by betAmount, the normalised bet; whoever calls pays them.
    virtual std::optional<MachineTestIndieGameResult>
    SimulateUserPlay(CoreMachine&, std::uint64_t /*betAmount*/) {
        return std::nullopt;
    }
    // The whole prize at once, for games whose view doesn't pay it. Only once in a game: some spin for it.
    virtual MachineTestIndieGameResult TakePrize(CoreMachine&, std::uint64_t /*betAmount*/) { return {}; }
    // When the prize is paid. After the game the play module is asked at that moment whether its state ends,
    // unless the game leaves that to the next spin.
    virtual SmallGameMomentType PrizeMoment() const { return SmallGameMomentType::Front; }
    virtual bool IsEndLeftToNextSpin() const { return false; }

protected:
    static std::shared_ptr<CoreSpinInput> MakeRespinInput(const CoreMachine& machine, std::uint64_t bet) {
        return machine.MakeSpinInput(bet, /*isRespin=*/true);
    }
};

template <::SmallGameState State>
struct CoreOfState : CoreSmallGameBase {
    CoreOfState() : CoreSmallGameBase(State) {}
};
