#pragma once
#include "core/spin/CoreMachine.h"
#include "core/spin/TrialRecords.h"

#include <functional>
#include <map>
#include <string>
#include <vector>

// Plays rounds without a scene, very fast. Unless a player joins in, nothing of it reaches anybody's records.
class Simulation {
public:
    struct Options {
        std::string machine;
        std::int64_t spins = 1'000'000;
        std::uint32_t seed = CoreDefine::DefaultMachineRandSeed;
        std::uint64_t bet = 1'000'000; // with which every jackpot can be won
        CoreLuckyMode mode = CoreLuckyMode::Normal;
        int secondsOfSpin = 4; // in which jackpots grow
    };
    // A bonus game of one round, its free spins included.
    struct Game {
        SmallGameState state;
        double paid = 0;    // in bets
        std::string course; // as its core tells it
    };
    struct Round {
        double paid = 0; // in bets, with all games
        std::shared_ptr<const CoreSpinResult> firstSpin;
        std::vector<Game> games; // each once, in the order of their start
        bool hasWonJackpot = false;
    };
    struct GameTotals {
        std::int64_t rounds = 0; // in which the game was played
        double paid = 0, largest = 0;
    };
    struct Totals {
        std::int64_t spins = 0, wins = 0, nearHits = 0; // that a player has paid for
        double paid = 0;                                // in bets
        std::map<WinType, std::int64_t> tiers;
        std::map<SmallGameState, GameTotals> games;
    };
    // Before and after each spin, free ones included, the generator has these states.
    using Watcher =
        std::function<void(const CoreSpinResult& result, std::uint32_t before, std::uint32_t after)>;

    explicit Simulation(const Options& options);
    virtual ~Simulation() = default;
    Totals Run(const Watcher& watcher = nullptr);
    // As the machine scene plays it: the spin, the bonus games that it starts, and their free spins.
    Round PlayRound(const Watcher& watcher = nullptr);

protected:
    // For players, in the machine that they have open. A round costs and wins credits when it would in the
    // scene: the game's control of returns counts them from spin to spin.
    explicit Simulation(CoreMachine& machine) : _machine(machine) {}
    virtual std::uint64_t Bet() const { return _options.bet; }
    virtual void PayBet() {}
    virtual void AddWin(std::uint64_t) {}

private:
    void PlaySmallGames(Round& round);
    void CollectCredits(Round& round);
    void PayJackpot(Round& round, CoreSpinResult& result);
    double InBets(std::uint64_t credits) const;

    const Options _options;
    TrialRecords _records;
    std::unique_ptr<CoreMachine> _ownMachine; // null for players
    CoreMachine& _machine;
};
