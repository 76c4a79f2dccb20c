/*
 * Checks how long buffs last, when changes are announced and how they affect the experience won by
 * spins. Begin starts the services and counts change events; TimeLeft measures the remaining
 * seconds of Exp2X by network time, not by the device's clock. The last test needs no such start:
 * it compares the level points gained by single bets while the clock is moved past the buff and
 * the double day.
 */
#include "progress/rules/BuffManager.h"

#include "framework/RoutineUtil.h"
#include "framework/TimeService.h"
#include "machine/GameData.h"
#include "machine/MachineController.h"
#include "tests/OnlineGame.h"
#include "userdata/CreditsManager.h"
#include "userdata/UserBasicData.h"

namespace {

struct Buffs : testing::Test, OnlineGame {
    void Begin() { // as the game does
        RoutineUtil::Init();
        TimeService::Instance().Init();
        BuffManager::Instance().Init();
        // The counter is attached after Init, so it counts what is announced from here on.
        BuffManager::Instance().Event_BuffChanged.Add(
            &BuffManager::Instance(), [this](BuffId) { ++changes; });
    }
    static std::int64_t TimeLeft() {
        const std::optional<Buff> buff = BuffManager::Instance().GetBuff(BuffId::Exp2X);
        return buff ? buff->endTime - NetworkTimeHelper::Instance().GetNowTimeStampLong() : 0;
    }

    int changes = 0;
};

TEST_F(Buffs, LastLongerWhenTheyAreWonAgainAndTellTheirEnd) {
    Begin();
    BuffManager& buffs = BuffManager::Instance();
    buffs.AddBuff(BuffId::Exp2X, 3600);
    Play(1800, 1);
    buffs.AddBuff(BuffId::Exp2X, 7200);
    // Time is added to what remains: 3600 - 1800 = 1800 seconds are left, and 7200 more make 9000.
    EXPECT_EQ(TimeLeft(), 9000);
    EXPECT_EQ(changes, 2);
    // One second remains after this, so the two seconds played below cross the end and bring the
    // third event.
    Play(8999, 1);
    EXPECT_TRUE(buffs.HasBuff(BuffId::Exp2X));
    EXPECT_EQ(changes, 2);
    Play(2, 1);
    EXPECT_FALSE(buffs.HasBuff(BuffId::Exp2X));
    EXPECT_EQ(changes, 3);
}

// The device's clock is a day ahead: by that the buff is over.
TEST_F(Buffs, ComeBackOnceTheServerHasToldTheTime) {
    *UserBasicData::Instance().BuffStartTimeDict = {{11, 1'800'000'000 - 60}};
    *UserBasicData::Instance().BuffEndTimeDict = {{11, 1'800'000'000 + 3600}};
    world.clock.SetUtc(1'800'000'000'000 + 86'400'000);
    Begin();
    EXPECT_EQ(TimeLeft(), 0);
    AskTheServerForTheTime();
    EXPECT_EQ(TimeLeft(), 3600);
    Play(0.1);
    // A restored buff is announced once as well, although nobody added it in this run.
    EXPECT_EQ(changes, 1);
}

TEST_F(Buffs, DoubleTheExperienceOfSpins) {
    CreditsManager::Instance().SetCredits(1'000'000);
    UserBasicData::Instance().SetUserLevelData({10, 0}, /*save=*/false); // the next one is far
    MachineController& machine = MachineController::Instance();
    machine.SetMachineName("M1");
    world.scenes.Open("Game");
    Play(0.5);
    // Gives the level points won by one bet, so spins can be compared whatever was won before.
    const auto spin = [&] {
        const float before = UserBasicData::Instance().UserLevel().LevelPoint;
        machine.GameData().SubtractCreditsFromBet();
        return UserBasicData::Instance().UserLevel().LevelPoint - before;
    };
    const float experience = spin();
    EXPECT_GT(experience, 0);
    BuffManager::Instance().AddBuff(BuffId::Exp2X, 86400);
    EXPECT_EQ(spin(), 2 * experience);
    // Tests begin on Friday at 08:00. 80,000 seconds later it is Saturday, about 06:13, and the
    // buff of 86,400 seconds is still on: buff and day together give 2, not 4.
    world.clock.SetUtc(world.clock.Utc() + 80'000'000);
    EXPECT_EQ(spin(), 2 * experience) << "on the double day it isn't twice as much again";
    // Now 90,000 seconds have passed, so it is Saturday at 09:00 and the buff ended an hour ago.
    // One more day leads to Sunday, when neither applies.
    world.clock.SetUtc(world.clock.Utc() + 10'000'000);
    EXPECT_EQ(spin(), 2 * experience) << "the day doubles it as well";
    world.clock.SetUtc(world.clock.Utc() + 86'400'000);
    EXPECT_EQ(spin(), experience);
}

} // namespace
