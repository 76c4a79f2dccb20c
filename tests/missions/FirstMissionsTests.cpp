/*
 * Plays a new player's game against a local test server until three daily missions are collected,
 * on two weekdays. One pass sets server and visit to the same clock, spins up to level 5, passes
 * through the lobby, returns to the same machine and spins on, pressing the mission button
 * whenever the front mission is finished. A pass starts by removing the folder, so nothing on disk
 * carries over to the next weekday.
 */
#include "missions/rules/MissionManager.h"
#include "progress/rules/UnLockSystemController.h"
#include "progress/rules/UserLevelSystem.h"
#include "tables/ActivityData.h"
#include "tests/LongRun.h"
#include "tests/Visit.h"

#include <gtest/gtest.h>

#include <cstdio>

namespace {

ServedEvents MissionsOf(std::int64_t day) {
    ActivityData row;
    row.ID = 2501;
    row.Type = ActivityType::NewMission;
    row.BundleName = "new_mission1";
    row.StartDate = day;
    row.EndDate = day + kDay;
    return ServedEvents({row});
}

// Reads the front chain alone and dereferences group and chain unchecked, so it needs daily
// missions that are already open.
std::ptrdiff_t CountCollected() {
    const MissionGroup& daily = *MissionManager::Instance().GetGroupByType(MissionFreshType::Daily);
    return std::ranges::count(
        daily.GetActiveMissionChains().front()->GetMissionList(),
        MissionState::Collected,
        &Mission::GetState);
}

// The player spins at the bet that the game proposes, finds the missions on his way home, and collects each
// from his machine. Other seeds draw other rounds:
//   SEED=1 build/release/tests --gtest_filter='FirstMissions.*'
TEST(FirstMissions, AreDoneInOneSittingOnDaysThatAskForNoBonus) {
    const std::string folder = testing::TempDir() + "first_missions/";
    for (const int weekday : {0, 5}) {
        const testing::ScopedTrace trace(__FILE__, __LINE__, "weekday " + std::to_string(weekday));
        std::filesystem::remove_all(folder);
        std::filesystem::create_directories(folder + "server");
        const std::int64_t day = kFirstDay + weekday * kDay, time = day + 9 * 3600;
        const ServedEvents events = MissionsOf(day);
        const TestServer server(folder + "server", events.name);
        // The server takes an offset from the real time, not a time: this sets it nine hours into
        // the tested day, where the visit starts too.
        server.Control(R"({"clock": )" + std::to_string(time - std::time(nullptr)) + "}");
        Visit game(folder + "player", server.Address(), time, std::nullopt);
        const std::string machine = MachineController::Instance().GetCurrentMachineName();
        const auto spin = [&game] {
            // An exception ends the whole test from inside the lambda; an ASSERT would leave only
            // the lambda, and the loops would spin on.
            if (!game.Press("Spin"))
                throw std::runtime_error("no way to spin: " + game.world.status.ToJson());
            game.Note("played");
        };
        while (UserLevelSystem::Instance().Level() < 5)
            spin();
        game.GoToLobby();
        ASSERT_TRUE(UnLockSystemController::Instance().IsGuidedSystem(SystemType::UnlockQuest));
        game.EnterMachine(machine, 0);
        const MissionManager& missions = MissionManager::Instance();
        // The limit of 300 spins ends the loop when missions do not finish; the check for 3 below
        // then fails.
        while (CountCollected() < 3 && game.TotalSpins() < 300) {
            spin();
            if (missions.GetMissionListByType(MissionFreshType::Daily).front()->GetState() ==
                MissionState::Finish) {
                EXPECT_TRUE(game.Press("DailyMission"));
                game.Note("collected a mission");
            }
        }
        EXPECT_EQ(CountCollected(), 3);
        if (getenv("SEED"))
            std::printf("weekday %d: %d spins\n", weekday, game.TotalSpins());
    }
}

} // namespace
