/*
 * Checks how experience turns into levels, reckoned against the tables in the built resource
 * bundle. Each test sets a stored level, lets UserLevelSystem or the JSON reader change it, and
 * compares the level and the points left over. The first one also follows the credits, VIP points
 * and lucky count that are paid on the way.
 */
#include "progress/rules/UserLevelSystem.h"

#include "config/UserLevelConfig.h"
#include "engine/core/Bundle.h"
#include "engine/core/Json.h"
#include "events/ProgressEvents.h"
#include "progress/rules/VIPSystem.h"
#include "tests/TestGame.h"
#include "userdata/CreditsManager.h"
#include "userdata/UserBasicData.h"
#include "userdata/UserBasicDataJSON.h"

#include <gtest/gtest.h>

using namespace engine;

namespace {

struct Levels : testing::Test, TestGame {
    Levels() {
        world.content.SetReader(Content::From(Bundle::Open(BUILD_FOLDER "/content/resources.bundle")));
    }

    Heard<LevelupEvent> ups;
};

TEST_F(Levels, PayOnceForAllThatASpinHasPassed) {
    const UserLevelConfig& table = UserLevelConfig::Instance();
    UserBasicData::Instance().SetUserLevelData({10, 0}, false);
    CreditsManager::Instance().SetCredits(0, false);
    const int vipPoints = VIPSystem::Instance().Points();
    // Credits were set to 0, but the lucky count was not, so its sum starts from what the player
    // has.
    std::int64_t needed = 0, bonus = 0, points = 0, lucky = UserBasicData::Instance().LuckyCount;
    // A row tells what it takes to reach its level, so going from 10 to 13 needs rows 11, 12 and
    // 13.
    for (int level = 11; level <= 13; ++level) {
        const LevelConfigData row = table.GetLevelDataByLevel(level);
        needed += row.RequiredXP;
        bonus += row.LevelUpBonusCredits;
        points += row.LevelUpBonusVIPPoints;
        lucky += row.LevelUpBonusLTLucky;
    }
    UserLevelSystem& levels = UserLevelSystem::Instance();
    // The sums are only right for a multiplier of 1, so another one ends the test here.
    ASSERT_EQ(levels.CurrUserLevelConfigData().XPBetMultiplier, 1);
    levels.AddLevelXP(needed + 5, false);
    EXPECT_EQ(levels.CurrUserLevelData(), (LevelData{13, 5}));
    // Three levels are passed, yet there is one event, from 10 to 13.
    ASSERT_EQ(ups.events.size(), 1u);
    EXPECT_EQ(ups.events[0].OldLevel, 10);
    EXPECT_EQ(ups.events[0].NewLevel, 13);
    EXPECT_EQ(CreditsManager::Instance().Credits(), static_cast<std::uint64_t>(bonus));
    EXPECT_EQ(VIPSystem::Instance().Points(), vipPoints + points);
    EXPECT_EQ(UserBasicData::Instance().LuckyCount, lucky);
    EXPECT_EQ(levels.NextUserLevelConfigData().RequiredXP, table.GetLevelDataByLevel(14).RequiredXP);
}

TEST_F(Levels, StayAsFarOnTheWayWhenTheyComeToNeedMore) {
    const auto needed = static_cast<float>(UserLevelConfig::Instance().GetLevelDataByLevel(8).RequiredXP);
    // The progress goes before the points: half of what level 8 needs replaces the 10. Without a
    // progress, as below, the points are taken as they stand.
    UserBasicDataJSON::UseJSONToData({{"UserLevel", 7}, {"UserLevelPoint", 10}, {"UserLevelProgress", 0.5}});
    EXPECT_EQ(UserLevelSystem::Instance().CurrUserLevelData(), (LevelData{7, needed / 2}));
    UserBasicDataJSON::UseJSONToData({{"UserLevel", 9}, {"UserLevelPoint", 20}});
    EXPECT_EQ(UserLevelSystem::Instance().CurrUserLevelData(), (LevelData{9, 20})) << "as an operator says";
    UserLevelSystem::Instance().TestCleanLevel();
    EXPECT_EQ(UserLevelSystem::Instance().CurrUserLevelData(), (LevelData{1, 0}));
}

TEST_F(Levels, HaveKeysForMilestones) {
    for (const auto& [level, key] :
         {std::pair(10, "T0Q1"), {20, "U8X0"}, {25, ""}, {100, "T0Q10"}, {110, ""}})
        EXPECT_EQ(UserLevelSystem::GetAnalysicKey(level), key) << level;
}

} // namespace
