#pragma once
#include "core/spin/CoreMachine.h"

#include <functional>
#include <map>
#include <string>

// Spins a machine very often without a player: nothing of it reaches anybody's records.
class Simulation {
public:
    struct Options {
        std::string machine;
        std::int64_t spins = 1'000'000;
        std::uint32_t seed = CoreDefine::DefaultMachineRandSeed;
        std::uint64_t bet = 1000;
        CoreLuckyMode mode = CoreLuckyMode::Normal;
    };
    struct Totals {
        std::int64_t spins = 0, wins = 0, nearHits = 0;
        double paid = 0; // in bets
        std::map<WinType, std::int64_t> tiers;
        std::map<SmallGameState, std::int64_t> features;
    };
    // Before and after each spin the generator has these states.
    using Watcher =
        std::function<void(const CoreSpinResult& result, std::uint32_t before, std::uint32_t after)>;

    explicit Simulation(const Options& options);
    Totals Run(const Watcher& watcher = nullptr);

private:
    class Records : public MachineRecords {
    public:
        explicit Records(std::uint32_t seed) : seed(seed) {}
        std::uint32_t seed;

    private:
        std::uint32_t& MachineSeed(const std::string&) override { return seed; }
        void IncreaseSpinCount(const std::string&, SmallGameState) override {}
        void SetLastBetAmount(std::uint64_t) override {}
        void SetBetCollectNum(const std::string&, std::uint64_t, int) override {}
        void SetCollectCoin(const std::string&, std::uint64_t) override {}
        void Save() override {}
    };

    const Options _options;
    Records _records;
    CoreMachine _machine;
};
