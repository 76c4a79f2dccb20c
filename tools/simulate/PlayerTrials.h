#pragma once
#include "engine/core/Json.h"
#include "engine/core/Object.h"

#include <cstdint>
#include <map>
#include <string>
#include <vector>

enum class CreditsChangeSource;
struct CreditsChangeEvent;

// How many players fare, each with the next seed and the whole of the game's rules.
namespace PlayerTrials {

constexpr std::int64_t kDay = 86'400; // seconds
constexpr int kWeek = 7;              // days

void Download(const std::string& bundle); // of an event, from the build

// In nearly all machines. The usual bet is the third highest that a level opens.
constexpr int kBelowHighest = 2;
std::uint64_t BetOf(int level, int belowHighest = kBelowHighest);

std::vector<std::string> MachinesForAll();
// As if his data came from the server. Answers with the place of his usual bet.
int Become(int level);

// What the game gives on a day to whoever has come on so many days in a row before, beside the hourly bonus.
// A feature whose gifts must be fetched has its lines.
void FetchDailyGifts(int days);

struct Ledger : engine::Object { // credits by their source
    Ledger();
    void Add(const CreditsChangeEvent& event);

    double bets = 0;
    std::map<CreditsChangeSource, double> back;
};

enum class Bets { Usual, Highest, Balance }; // the last: the highest that leaves enough spins

struct Regular {               // comes each day
    std::uint64_t Bet() const; // at the level that he has now

    std::int64_t spinsOfDay = 0;
    int level = 0; // at the beginning; he goes on with his spins
    Bets bets = Bets::Usual;
    std::uint64_t bet = 0; // always this one, if it isn't 0
    bool pays = false;     // $9.99 each week
};

using Sums = std::map<std::string, double>;           // by what they count
engine::Json Means(const std::vector<Sums>& players); // of days after which ...: of those who got there

// New ones who press nothing but SPIN, in one machine: who has credits left after so many spins, and what.
engine::Json Spin(const std::string& machine, std::uint32_t players, std::int64_t spins, std::uint32_t seed);

// New ones who also go to each machine that opens, and see it through to its board game: the spins until they
// have met the first, second ... of these.
engine::Json Explore(std::uint32_t players, std::int64_t spins, std::uint32_t seed);

// So many players of each level, for a day. All credits that come back, by their source, as shares of the
// bets.
engine::Json PlayDays(std::uint32_t players, std::int64_t spins, std::uint32_t seed);

} // namespace PlayerTrials
