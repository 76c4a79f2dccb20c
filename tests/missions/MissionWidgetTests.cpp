/*
 * Plays whole machines with the mission widget on screen and reads its texts, its bubbles and the
 * panel with the mission's details. The fixture writes a bundle with a daily mission that asks for
 * a huge bet and a weekly one for machine 1; Open then starts the missions, and a test enters a
 * machine and lets frames pass. Most expectations depend on how many frames have gone by, as faces
 * and bubbles change by themselves.
 */
#include "missions/in_machine/MissionWidget.h"

#include "engine/core/Node.h"
#include "engine/view/Text.h"
#include "framework/UIUtility.h"
#include "missions/MissionController.h"
#include "missions/in_machine/MissionWidgetView.h"
#include "missions/in_machine/PassMissionPopView.h"
#include "missions/window/MissionView.h"
#include "tables/SystemType.h"
#include "tests/GameRun.h"
#include "tests/ReadTexts.h"
#include "tests/missions/MissionBundle.h"
#include "ui/windows/PopWindowManager.h"
#include "userdata/UserDeviceLocalData.h"

#include <gtest/gtest.h>

using namespace engine;

namespace {

struct MissionWidgetGame : testing::Test {
    // The body runs after all members are built, so the world that run has set up is there to give
    // its data folder.
    MissionWidgetGame() {
        for (int weekday = 1; weekday <= 7; ++weekday) {
            NewMissionData& daily = bundle.Add(10 * weekday, MissionType::Spin, 2, 1, weekday);
            daily.CountTypes = "MoreBet";
            // Out of reach for the bets played here, so the daily mission keeps its SPIN face
            // while rounds are played.
            daily.CountParams = "2000000000";
        }
        NewMissionData& weekly = bundle.Add(1, MissionType::Spin, 2, 2, 11);
        weekly.CountTypes = "AppointMachine";
        weekly.CountParams = "1";
        bundle.Write(World::Current().application.dataFolder);
    }
    // Static, because it is called to build the first member, when the fixture is not complete
    // yet. It deletes what an earlier test has left.
    static std::string NewFolder() {
        const std::string folder = testing::TempDir() + "missionwidget";
        std::filesystem::remove_all(folder);
        return folder;
    }
    // Call it before entering a machine, and after the last Write, as Init reads the bundle.
    void Open() {
        missions.Init();
        UserDeviceLocalData& device = UserDeviceLocalData::Instance();
        // The shift binds more tightly than the bar, so this adds the one bit of UnlockQuest and
        // keeps the others. The left operand must be 64 bits wide like the mask.
        device.GuidedSystem =
            device.GuidedSystem | std::uint64_t{1} << static_cast<int>(SystemType::UnlockQuest);
    }

    // What can be read on it, bubbles included.
    static std::string Read() { return ReadTexts(*UIUtility::FindObj("Missions")); }

    // Must stay the first member: the singleton below and the constructor's body use the world
    // that it brings.
    GameRun run{NewFolder()};
    MissionBundle bundle;
    MissionManager& missions = MissionManager::Instance();
};

TEST_F(MissionWidgetGame, TakesTurnsWithTheWeeklyMissionOfTheMachine) {
    Open();
    run.Enter("M56");
    WeeklyMissionWidget& other = *UIUtility::FindObj("Missions")->GetBelow<WeeklyMissionWidget>();
    run.PlayFrames(9 * 30);
    EXPECT_FALSE(other.GetNode().IsActive()) << "that mission asks for spins elsewhere";

    run.Enter("M1");
    const Node& weekly = UIUtility::FindObj("Missions")->GetBelow<WeeklyMissionWidget>()->GetNode();
    EXPECT_FALSE(weekly.IsActive());
    run.PlayFrames(9 * 30);
    EXPECT_TRUE(weekly.IsActive());
    EXPECT_EQ(Read(), "SPIN|");
    run.PressBackKey(); // the rules
    run.PlayFrames(30);
    // Two rounds on M1 complete the weekly mission, which asks for 2 spins there.
    run.PlayRound();
    run.PlayRound();
    missions.GetMissionListByType(MissionFreshType::Daily).front()->SetState(MissionState::Collected);
    run.PlayFrames(9 * 30);
    std::string faces = Read();
    // The two faces take turns, so the texts of two spans of 270 frames are joined; which face
    // shows at a given moment does not matter then.
    run.PlayFrames(9 * 30);
    faces += Read();
    EXPECT_NE(faces.find("CLAIM|"), faces.npos) << faces;
    EXPECT_NE(faces.find(':'), faces.npos) << faces << ": the day's mission was collected";

    missions.Init(); // the player's data were loaded
    run.PlayFrames(1);
    EXPECT_FALSE(weekly.IsActive());
    EXPECT_EQ(Read(), "SPIN|");
}

TEST_F(MissionWidgetGame, AsksForTheBetThatTheMissionWants) {
    Open();
    run.Enter("M56");
    // Up and down again leaves the bet as it was, but touching it brings the bubble. It can be
    // read after 120 frames and is gone after 60 more.
    Machine().AddBetButtonDown();
    Machine().MinusBetButtonDown();
    run.PlayFrames(4 * 30);
    EXPECT_EQ(Read(), "SPIN|Raise your bet\nto 2B to unlock\nthe mission.|");
    run.PlayFrames(2 * 30);
    EXPECT_EQ(Read(), "SPIN|");
}

TEST_F(MissionWidgetGame, HandsTheRowOfAMissionThatIsDoneToTheNextOne) {
    // Same subgroup, so it follows mission 1 in its chain. The constructor has already written the
    // bundle, hence the second Write before Open.
    bundle.Add(2, MissionType::Spin, 5, 2, 11);
    bundle.Write(World::Current().application.dataFolder);
    Open();
    run.Enter("M1");
    run.PlayFrames(60);
    run.PressBackKey(); // the rules
    run.PlayFrames(30);
    auto& panel = *PopWindowManager::Instance()->PopTip<PassMissionPopView>("Map/Mission/PassMissionPopView");
    Node& detail = *panel.GetNode().FindDeep("Detail");
    // Looks the text up anew with every call, so it also holds after the row has gone to another
    // mission.
    const auto progress = [&detail] { return detail.FindDeep("1/Row/Way/Text")->Get<Text>()->text; };
    panel.CommonOnClick();
    run.PlayFrames(30);
    EXPECT_TRUE(detail.IsActive());
    run.PlayRound();
    EXPECT_FALSE(detail.IsActive()) << "it covers the reels";
    run.PlayRound();
    EXPECT_EQ(progress(), "2/2");

    // Opens mission 2, and the next round is its first, hence 1/5 below.
    missions.TryCollectMissionReward(1);
    run.PlayRound();
    run.PlayFrames(30);
    EXPECT_TRUE(detail.IsActive());
    // On a panel opened by hand this click would be the way to put it away; here it must change
    // nothing, and the panel leaves on its own within the 240 frames that follow.
    panel.CommonOnClick();
    run.PlayFrames(4 * 30);
    EXPECT_TRUE(detail.IsActive()) << "it opened by itself, so it stays";
    EXPECT_EQ(progress(), "1/5");
    run.PlayFrames(4 * 30);
    EXPECT_FALSE(detail.IsActive());
}

} // namespace
