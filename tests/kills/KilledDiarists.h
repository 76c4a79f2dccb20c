#pragma once
#include "tables/ActivityData.h"
#include "tests/kills/KilledCustomers.h"

#include <ctime>

struct BookedRound;

// Those whose time goes on while they play. They write into their books what is about to be saved.
struct KilledDiarists : KilledCustomers {
    static constexpr std::uint64_t kCredits = 1'000'000'000'000;
    static constexpr std::int64_t kBet = 10'000, kWeek = 7 * 86'400; // credits, seconds

    // The first start among these events, with a machine whose rules he knows.
    std::unique_ptr<LivingGame> BeginAmong(const std::vector<ActivityData>& rows);
    // Kills him as often as KILLS says, each time at another moment of what he does at the machine, again and
    // again, as his mood says.
    void PlayThroughKills(const std::function<void(LivingGame&, std::mt19937& mood)>& act);
    std::unique_ptr<LivingGame> ComeBack(); // the next start, after the end of the round that was cut off

    virtual bool IsReady() const { return true; } // what he follows has opened
    virtual void Follow(LivingGame& game);        // notes what he must have by what happens from now on
    virtual void NoteRound(const BookedRound&) {}
    void Write(const std::string& line) const; // into his books
    virtual void ExpectWhatIsHis(LivingGame& game) = 0;
    virtual std::string Sums() const = 0; // of a long run

    static void NearLevel(); // the next round brings a new one
    // The next start is as late, and finds in the books what this line tells.
    void PassTime(LivingGame& game, std::int64_t seconds);

    static std::int64_t Rounds();
    std::string Clock() const; // as a setting of the server

    std::optional<ServedEvents> events;
    // Seconds, from a Monday on, since missions last a week.
    std::int64_t start = (std::time(nullptr) / kWeek + 1) * kWeek + 4 * 86'400 + 3600, passed = 0;
};
