#pragma once
#include "core/spin/CoreDefine.h"

#include <string>

// What the spin engine keeps of a player. The game hands it the player's records; a simulation its own, so
// that it never touches those of a player.
class MachineRecords {
public:
    virtual ~MachineRecords() = default;

    // The state of a machine's generator. The place stays the same as long as the records live, since every
    // draw writes to it.
    virtual std::uint32_t& MachineSeed(const std::string& machine) = 0;

    // The state of another generator, for draws that no spin may move; by machine, or by what it decides. It
    // is drawn when it is first asked for. That has to be before the first round, so that the round can come
    // again with the same draws.
    virtual std::uint32_t& MachineExtraSeed(const std::string& name) = 0;

    virtual void IncreaseSpinCount(const std::string& machine, SmallGameState state) = 0;
    virtual void SetLastBetAmount(std::uint64_t bet) = 0;

    // Of a machine's collect feature, at one bet.
    virtual void SetBetCollectNum(const std::string& machine, std::uint64_t bet, int count) = 0;
    virtual int GetBetCollectNum(const std::string& machine, std::uint64_t bet) const = 0;
    virtual void SetCollectCoin(const std::string& machine, std::uint64_t coins) = 0;
    virtual std::uint64_t GetCollectCoin(const std::string& machine) const = 0;

    virtual float& JackpotPoint() = 0; // decides about the old jackpots of all machines

    // A round is saved as a whole, when all that it wins is booked.
    virtual void BeginRound() = 0;
    virtual void EndRound() = 0;
};
