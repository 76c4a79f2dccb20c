/*
 * Gives one spin enough experience for several levels and checks that the player gets the bonuses
 * of all of them with a single level-up event. The expected sums come from the built level table,
 * row by row, so the test keeps holding when its figures change.
 */
#include "lobby/rules/UserLevelSystem.h"

#include "config/UserLevelConfig.h"
#include "engine/core/Bundle.h"
#include "events/ProgressEvents.h"
#include "lobby/rules/VIPSystem.h"
#include "tests/TestGame.h"
#include "userdata/CreditsManager.h"
#include "userdata/UserBasicData.h"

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
    std::int64_t needed = 0, bonus = 0, points = 0, lucky = UserBasicData::Instance().LuckyCount;
    // Going from 10 to 13 pays rows 11, 12 and 13; a row's RequiredXP is what it takes to reach
    // that level.
    for (int level = 11; level <= 13; ++level) {
        const LevelConfigData row = table.GetLevelDataByLevel(level);
        needed += row.RequiredXP;
        bonus += row.LevelUpBonusCredits;
        points += row.LevelUpBonusVIPPoints;
        lucky += row.LevelUpBonusLTLucky;
    }
    UserLevelSystem& levels = UserLevelSystem::Instance();
    // With another multiplier the XP wouldn't arrive one for one.
    ASSERT_EQ(levels.CurrUserLevelConfigData().XPBetMultiplier, 1);
    // The 5 on top must be left over as progress within level 13.
    levels.AddLevelXP(needed + 5, false);
    EXPECT_EQ(levels.CurrUserLevelData(), (LevelData{13, 5}));
    ASSERT_EQ(ups.events.size(), 1u);
    EXPECT_EQ(ups.events[0].OldLevel, 10);
    EXPECT_EQ(ups.events[0].NewLevel, 13);
    EXPECT_EQ(CreditsManager::Instance().Credits(), static_cast<std::uint64_t>(bonus));
    EXPECT_EQ(VIPSystem::Instance().Points(), vipPoints + points);
    EXPECT_EQ(UserBasicData::Instance().LuckyCount, lucky);
    EXPECT_EQ(levels.NextUserLevelConfigData().RequiredXP, table.GetLevelDataByLevel(14).RequiredXP);
}

} // namespace
