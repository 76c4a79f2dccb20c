#pragma once
#include "core/spin/MachineRecords.h"

#include <map>

// Records of one machine that nobody plays: simulations, checks and tests leave no
// trace in those of the player.
struct TrialRecords : MachineRecords {
    explicit TrialRecords(std::uint32_t seed = 1) : seed(seed) {}

    std::uint32_t& MachineSeed(const std::string&) override { return seed; }
    std::uint32_t& MachineExtraSeed(const std::string& name) override {
        return extraSeeds.try_emplace(name, seed).first->second;
    }
    void IncreaseSpinCount(const std::string&, SmallGameState) override {}
    void SetLastBetAmount(std::uint64_t) override {}
    void SetBetCollectNum(const std::string&, std::uint64_t bet, int count) override {
        collected[bet] = count;
    }
    int GetBetCollectNum(const std::string&, std::uint64_t bet) const override {
        const auto found = collected.find(bet);
        return found == collected.end() ? 0 : found->second;
    }
    void SetCollectCoin(const std::string&, std::uint64_t coins) override { collectCoins = coins; }
    std::uint64_t GetCollectCoin(const std::string&) const override { return collectCoins; }
    float& JackpotPoint() override { return jackpotPoint; }
    void BeginRound() override {}
    void EndRound() override {}

    std::uint32_t seed;
    std::map<std::string, std::uint32_t> extraSeeds;
    std::map<std::uint64_t, int> collected; // by bet
    std::uint64_t collectCoins = 0;
    float jackpotPoint = 0;
};
