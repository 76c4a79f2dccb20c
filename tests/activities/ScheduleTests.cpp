/*
 * Lets one player visit the game around several midnights in a row, against a local server whose
 * clock is set for each visit, and compares the events that open with the configured ones. In the
 * evening the two sets must be equal; after midnight the open events need only be among those that
 * are due. Windows that announce a beginning or an end are looked up in the list of openings that
 * the visit records. The player's data folder carries his state from day to day.
 */
#include "activities/rules/ActivityManager.h"
#include "config/ActivityConfig.h"
#include "framework/UIUtility.h"
#include "tests/LongRun.h"
#include "tests/Visit.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <cstdio>
#include <set>

namespace {

// Types of events, each once.
std::set<std::string> Due(std::int64_t time) {
    std::set<std::string> types;
    for (const ActivityData& data : ActivityConfig::Instance().GetActivitiesByTime(time))
        types.emplace(engine::NameOf(data.Type));
    return types;
}

// One player stays up till after midnight every day: events begin and end then. A longer run tells what has
// come:
//   tools/events
TEST(Schedule, OpensEventsThatSayWhenTheyBeginAndEnd) {
    const int days = TimesOr("DAYS", 2);
    const std::string folder = testing::TempDir() + "schedule/";
    std::filesystem::remove_all(folder);
    std::filesystem::create_directories(folder + "server");
    {
        // This game ends with its block, before the visits open the same data folder.
        TestGame game;
        game.world.application.dataFolder = folder + "player";
        UserBasicData& player = UserBasicData::Instance();
        player.FirstEnterGameTime = DateTime(); // long ago: nothing is announced to new players
        player.SetUserLevelData({100, 0}, true); // all events are for him
    }
    const TestServer server(folder + "server", BUILD_FOLDER "/content/server");
    constexpr int kBeforeMidnight = 600;
    // The remainder cuts the time down to the last midnight (UTC), and two days more put the first
    // tested one 24 to 48 hours ahead. At 15:00 it is 33 hours away, and the visit begins at 23:50
    // of tomorrow.
    const std::int64_t now = std::time(nullptr), first = now - now % kDay + 2 * kDay;
    for (int day = 0; day < days; ++day) {
        const std::int64_t midnight = first + day * kDay, evening = midnight - kBeforeMidnight;
        // The server takes an offset from real time, which has moved on since the last visit, so
        // it is worked out anew.
        server.Control(R"({"clock": )" + std::to_string(evening - std::time(nullptr)) + "}");
        Visit game(folder + "player", server.Address(), evening);
        const auto open = [&] {
            return nlohmann::json::parse(game.world.status.ToJson())["events"].get<std::set<std::string>>();
        };
        const auto hasSeen = [&](const ActivityData& data, const std::string& window) {
            if (window.empty())
                return true;
            // Openings are recorded under the name of the view, which is learned by creating the
            // view once and destroying it.
            engine::Node* view = UIUtility::CreateObj(ActivityBase::PathOf(data, window));
            const std::string name = view->Name();
            view->Destroy();
            return std::ranges::count(game.openings, name, &Opening::window) > 0;
        };
        EXPECT_EQ(open(), Due(evening)) << "day " << day;
        // Kept from before midnight, because events that end then are missing from later queries.
        const std::vector<ActivityData> before = ActivityConfig::Instance().GetActivitiesByTime(evening);
        for (const auto& [type, event] : ActivityManager::Instance().OpenedActivities()) {
            const bool isForThisPlayer = event->CanBillBoard();
            EXPECT_TRUE(!isForThisPlayer || hasSeen(event->ActivityData, event->ActivityData.PopWindow))
                << "day " << day << ": " << event->ActivityData.ID;
        }
        // From here on, openings of the evening must not count as closing windows.
        game.openings.clear();
        // Twice 600 seconds lead from 23:50 to 00:10.
        game.Stay(2 * kBeforeMidnight);
        for (const ActivityData& data : before) {
            const bool isOver = data.EndDate <= midnight;
            EXPECT_TRUE(!isOver || hasSeen(data, data.CloseWindow)) << "day " << day << ": " << data.ID;
        }
        // Those whose content is still to come wait for the next visit to the lobby.
        EXPECT_TRUE(std::ranges::includes(Due(midnight + kBeforeMidnight), open())) << "after day " << day;
        if (days > 2) {
            std::printf("day %3d:", day);
            for (const std::string& type : open())
                std::printf(" %s", type.c_str());
            std::printf("\n");
        }
    }
}

} // namespace
