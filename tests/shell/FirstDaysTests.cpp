#include "progress/rules/UserLevelSystem.h"
#include "tests/LongRun.h"
#include "tests/Visit.h"

#include <gtest/gtest.h>

#include <cstdio>

namespace {

// The player opens them himself, on the way to what is free.
constexpr std::string_view kWanted[] = {
    "HourBonusWheel", "BigStore", "MissionWindow", "DailyMissionRewardWindow"};

// What has opened by itself since the last call, and how often he had to touch something until all had gone.
struct Welcome {
    std::ptrdiff_t windows = 0;
    int touches = 0;
};

struct Newcomer : Visit {
    Newcomer(const std::string& folder, const std::string& server, std::int64_t time)
        : Visit(folder, server, time, std::nullopt) {}

    Welcome Count(const std::string& when, bool tells) {
        // What comes after a visit to the store belongs to that.
        const auto end = std::ranges::find(openings, "BigStore", &Opening::window);
        const auto windows = std::count_if(openings.begin(), end, [](const Opening& opening) {
            return std::ranges::find(kWanted, opening.window) == std::end(kWanted);
        });
        const Welcome welcome{windows, touches};
        if (tells) {
            std::printf("%s: %td windows, %d touches", when.c_str(), welcome.windows, welcome.touches);
            for (const Opening& opening : openings)
                std::printf(" %s", opening.window.c_str());
            std::printf("\n");
        }
        openings.clear();
        touches = 0;
        return welcome;
    }
    // He also takes the hourly bonus, which may turn a wheel.
    void CollectHourBonus() {
        if (Press("HourBonus/Collect"))
            Note("collected the hourly bonus");
    }
    void Play(int spins) {
        for (int spin = 0; spin < spins; ++spin) {
            EXPECT_TRUE(Press("Spin"));
            Note("played");
        }
        openings.clear(); // these belong to the rounds
        touches = 0;
    }
};

// A new player comes twice a day, closes what opens, plays, goes home, and plays once more. A longer run
// tells what has opened:
//   tools/first_days
TEST(FirstDays, LetPlayersPlay) {
    const int days = TimesOr("DAYS", 2), spins = TimesOr("SPINS", 20);
    const std::string folder = testing::TempDir() + "first_days/";
    std::filesystem::remove_all(folder);
    std::filesystem::create_directories(folder + "server");
    constexpr std::int64_t kSunday = 1'797'724'800; // as day 0 of the schedule
    const int firstDay = TimesOr("START", 0);
    const std::int64_t first = kSunday + firstDay % 7 * kDay;
    const ServedEvents events(ScheduleFrom(firstDay, first));
    const TestServer server(folder + "server", events.name);
    std::string machine;
    for (int visit = 0; visit < 2 * days; ++visit) {
        const bool isMorning = visit % 2 == 0;
        const std::int64_t time = first + visit / 2 * kDay + (isMorning ? 9 : 19) * 3600;
        server.Control(R"({"clock": )" + std::to_string(time - std::time(nullptr)) + "}");
        Newcomer game(folder + "player", server.Address(), time);
        const std::string name = "day " + std::to_string(visit / 2 + 1) + (isMorning ? "" : ", evening");
        if (visit == 0) {
            machine = MachineController::Instance().GetCurrentMachineName();
        } else {
            game.CollectHourBonus();
            game.EnterMachine(machine, 0);
        }
        const Welcome start = game.Count(name + ", before the first spin", days > 2);
        EXPECT_LE(start.windows, 5) << name;
        EXPECT_LE(start.touches, 8) << name;
        for (int round = 0; round < 2; ++round) {
            game.Play(spins);
            game.GoToLobby();
            game.CollectHourBonus();
            const bool isFirst = visit == 0 && round == 0;
            const Welcome home = game.Count(name + ", home again", days > 2);
            if (isFirst)
                EXPECT_LE(home.touches, 5);
            else
                EXPECT_LE(home.windows, 1) << name;
            game.EnterMachine(machine, 0);
        }
        if (days > 2)
            std::printf(
                "%s: level %d\n", name.c_str(), static_cast<int>(UserLevelSystem::Instance().Level()));
    }
}

} // namespace
