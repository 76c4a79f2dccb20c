#pragma once
#include "tables/ActivityData.h"
#include "tests/kills/KilledCustomers.h"

#include <ctime>

// Those whose time goes on while they play. They write into their books what is about to be saved.
struct KilledDiarists : KilledCustomers {
    static constexpr std::uint64_t kCredits = 1'000'000'000'000;
    static constexpr std::int64_t kBet = 10'000, kWeek = 7 * 86'400; // credits, seconds

    static ActivityData OpenForever(int id, ActivityType type, const char* bundle);
    // The first start among these events, with a machine whose rules he knows.
    std::unique_ptr<LivingGame> BeginAmong(const std::vector<ActivityData>& rows);
    // At the machine, where he does this again and again, and ends each round.
    void PlayUntilKilled(int change, const std::function<void(LivingGame&)>& act);
    std::unique_ptr<LivingGame> ComeBack(); // the next start, after the end of the round that was cut off

    // Notes what he must have by what happens from now on.
    virtual void Follow(LivingGame& game) = 0;
    void Write(const std::string& line) const; // into his books

    void SpinPastWindows(LivingGame& game) const; // whatever opens
    static void Pay(LivingGame& game, const std::string& product);
    static void NearLevel(); // the next round brings a new one
    // The next start is as late, and finds in the books what this line tells.
    void PassTime(LivingGame& game, std::int64_t seconds);

    static std::int64_t Rounds();
    std::string Clock() const; // as a setting of the server

    std::optional<ServedEvents> events;
    // Seconds, from a Monday on, since missions last a week.
    std::int64_t start = (std::time(nullptr) / kWeek + 1) * kWeek + 4 * 86'400 + 3600, passed = 0;
};
