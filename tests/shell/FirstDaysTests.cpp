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
    bool HasOpened(std::string_view window) const {
        return std::ranges::find(openings, window, &Opening::window) != openings.end();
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

// A new player comes twice a day, closes what opens, plays, goes home, and plays once more. Then he stays away
// for some time and comes back. A longer run tells what has opened:
//   tools/first_days
TEST(FirstDays, LetPlayersPlay) {
    constexpr int kPause = 10; // days
    const int days = TimesOr("DAYS", 2), spins = TimesOr("SPINS", 20);
    const std::string folder = testing::TempDir() + "first_days/";
    std::filesystem::remove_all(folder);
    std::filesystem::create_directories(folder + "server");
    const int firstDay = TimesOr("START", 0);
    const std::int64_t first = kFirstDay + firstDay % 7 * kDay;
    const ServedEvents events(ScheduleFrom(firstDay, first));
    const TestServer server(folder + "server", events.name);
    std::string machine;
    bool knowsEvent = false; // bingo, or snakes and ladders
    int invitation = 0;      // to reminders, on that day
    for (int visit = 0; visit <= 2 * days; ++visit) {
        const bool isMorning = visit % 2 == 0;
        const int day = visit / 2 + (visit == 2 * days ? kPause : 0);
        const std::int64_t time = first + day * kDay + (isMorning ? 9 : 19) * 3600;
        server.Control(R"({"clock": )" + std::to_string(time - std::time(nullptr)) + "}");
        Newcomer game(folder + "player", server.Address(), time);
        const std::string name = "day " + std::to_string(day + 1) + (isMorning ? "" : ", evening");
        if (visit == 0) {
            machine = MachineController::Instance().GetCurrentMachineName();
        } else {
            game.CollectHourBonus();
            game.EnterMachine(machine, 0);
        }
        knowsEvent |= game.HasOpened("Active_Guidance");
        const Welcome start = game.Count(name + ", before the first spin", days > 2);
        EXPECT_LE(start.windows, 5) << name;
        EXPECT_LE(start.touches, 8) << name;
        for (int round = 0; round < 2; ++round) {
            game.Play(spins);
            game.GoToLobby();
            const bool isFirst = visit == 0 && round == 0;
            // Once, his level has opened the event meanwhile.
            const bool meetsEvent = game.HasOpened("Active_Guidance") && !std::exchange(knowsEvent, true);
            if (invitation == 0 && game.HasOpened("NotificationTipView"))
                invitation = day + 1;
            const Welcome home = game.Count(name + ", home again", days > 2);
            if (isFirst)
                EXPECT_LE(home.touches, 5);
            else
                EXPECT_LE(home.windows, 1 + meetsEvent) << name;
            game.CollectHourBonus();
            if (!game.openings.empty()) // the wheel, which he has turned himself
                game.Count(name + ", with the hourly bonus", days > 2);
            if (day + 1 == TimesOr("PAYDAY", 0) && isMorning && round == 0)
                game.Buy();
            game.EnterMachine(machine, 0);
        }
        if (days > 2)
            std::printf(
                "%s: level %d\n", name.c_str(), static_cast<int>(UserLevelSystem::Instance().Level()));
    }
    EXPECT_EQ(invitation, 2) << "the first day is for playing";
}

} // namespace
