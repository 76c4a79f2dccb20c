/*
 * Opens the club's main window in the lobby and checks what it shows, and when the machines behind
 * it are hidden. Points, keys and the server's answers drive it, while the recorded machine events
 * tell whether the lobby has got its machines back. They must return in whichever way the window
 * ends: by key, by force, by a change to the store or for want of the time.
 */
#include "engine/view/Text.h"
#include "events/LobbyEvents.h"
#include "events/SceneEvents.h"
#include "events/SocialEvents.h"
#include "social/club/ClubViewController.h"
#include "tests/social/ClubGame.h"
#include "ui/scenes/ScenesController.h"
#include "userdata/UserBasicData.h"

namespace {

struct ClubWindow : ClubGame {
    ClubWindow() {
        // Listens before OpenClub raises the events that bring the lobby and the club to life.
        controller.Init();
        OpenClub();
    }
    static void WaitForTheTime() {
        WaitFor([] { return !NetworkTimeHelper::Instance().IsGettingServerTime(); });
    }
    void AddPoints(int points) {
        club.AddClubPoints(points, "Test");
        Play(1);
    }
    void Open() {
        controller.OpenClubSystem(/*forceToOpen=*/false);
        Play(1);
    }
    static std::string TextOf(const char* path) {
        return UIUtility::FindObj(path)->GetBelow<engine::Text>()->text;
    }
    // The machines are visible to begin with, so no event yet also means seen.
    bool AreMachinesSeen() const { return machines.events.empty() || machines.events.back().Show; }

    ClubViewController& controller = ClubViewController::Instance();
    const Heard<MainMapMachineActiveEvent> machines;
};

TEST_F(ClubWindow, ShowsTheWayThroughBothStages) {
    Open();
    EXPECT_FALSE(AreMachinesSeen());
    EXPECT_EQ(TextOf("Way/Bar/Text"), "0/1400");
    EXPECT_FALSE(IsSeen("One/Lit"));
    EXPECT_TRUE(IsSeen("Daily/Locked"));

    AddPoints(kBar + 700);
    EXPECT_TRUE(IsOpen("ClubBarFull")) << "inside the club's window";
    PressBack();
    EXPECT_TRUE(IsOpen("ClubSystemView"));
    // 2100 points fill one bar of 1400 and put 700 into the second.
    EXPECT_EQ(TextOf("Way/Bar/Text"), "700/1400");
    EXPECT_TRUE(IsSeen("One/Lit"));
    EXPECT_FALSE(IsSeen("Two/Lit"));
    EXPECT_FALSE(IsSeen("Experience/Lock"));

    AddPoints(kBar);
    PressBack();
    EXPECT_TRUE(IsSeen("Two/Lit"));
    // 3500 points less two full bars leave 700 that belong to no bar.
    EXPECT_TRUE(TextOf("Way/Bar/Text").starts_with("700 ")) << "to spare";
    PressBack();
    EXPECT_TRUE(IsOpen(""));
    EXPECT_TRUE(AreMachinesSeen());
}

TEST_F(ClubWindow, BringsTheMachinesBackHoweverItEnds) {
    Open();
    ASSERT_FALSE(AreMachinesSeen());
    WindowManager::Instance().ClearAllWindows();
    EXPECT_TRUE(AreMachinesSeen());
    EXPECT_EQ(controller.OpenedClub(), nullptr);

    Open();
    Press("Way/Store");
    EXPECT_TRUE(IsOpen("BigStore"));
    EXPECT_TRUE(AreMachinesSeen());
}

TEST_F(ClubWindow, HidesWhileTheServerIsAskedForTheTimeAndClosesWithoutAnAnswer) {
    Open();
    // A pause and a return make the game ask for the time. Meanwhile the window is only hidden, so
    // it can come back by itself after the answer.
    world.input.Pause();
    world.Frame(0);
    world.input.Resume();
    world.Frame(0);
    EXPECT_FALSE(IsSeen("ClubSystemView"));
    EXPECT_TRUE(AreMachinesSeen());
    WaitForTheTime();
    Play(1);
    EXPECT_TRUE(IsSeen("ClubSystemView"));
    EXPECT_FALSE(AreMachinesSeen());

    server.Control(R"({"routes": {"/time": {"silent": true}}})");
    LeaveAndComeBack();
    Play(3);
    EXPECT_TRUE(IsOpen(""));
    EXPECT_TRUE(AreMachinesSeen());
    Open();
    EXPECT_TRUE(IsOpen("")) << "it is closed";
}

TEST_F(ClubWindow, ChecksInOnceADayAndShowsAsCollectedOnlyWhatWas) {
    UserBasicData::Instance().ClubData->CheckInDays = 6;
    AddPoints(kBar);
    // Closes the popup about the full bar, which AddPoints has brought up.
    PressBack();
    Open();
    EXPECT_TRUE(IsSeen("Daily/Member/Collect"));
    Press("Member/CheckIn");
    EXPECT_EQ(TextOf("Calendar/Days"), "7");
    EXPECT_FALSE(IsSeen("Member/CheckIn"));

    Press("Daily/More");
    EXPECT_FALSE(IsSeen("Day/Taken"));
    // The path counts from one and the record from zero, so the third button stores index 2.
    // Taking it first shows that rewards are marked one by one, not up to the highest.
    Press("Day/Collect[3]"); // that of seven days
    EXPECT_EQ(UserBasicData::Instance().ClubData->CollectedIndexs, std::vector{2});
    Press("Day/Collect[2]");
    EXPECT_TRUE(IsSeen("Day/Collect")) << "that of the first day still waits";
    Press("Day/Collect");
    EXPECT_FALSE(IsSeen("Day/Collect"));
    EXPECT_FALSE(IsSeen("Daily/Member/Collect"));
    PressBack();

    // The server's time is 8:00 UTC at the start, so 17 hours lead to about one in the morning.
    Play(17 * 3600, 10); // past midnight
    EXPECT_TRUE(IsSeen("Member/CheckIn"));
}

// The player hears of a stage that ends on the way when the scene is there, and once.
TEST_F(ClubWindow, WaitsForTheEndOfTheLoadingScreen) {
    AddPoints(kBar);
    PressBack();
    ScenesController::Instance().EnterMainMapScene();
    // A moment long past, so the stage ends while the scene is still loading.
    UserBasicData::Instance().ClubData->StageOneStamp = 1;
    Play(1.5);
    // Loading may be over after 1.5 seconds or not. Both are fine, but a missing window is not
    // once loading has ended.
    ASSERT_TRUE(ScenesController::Instance().IsAsyncLoading() || IsOpen("ClubTimeOut"));
    WaitFor([] { return !ScenesController::Instance().IsAsyncLoading(); }, 1 / 60.0);
    Play(1);
    EXPECT_TRUE(IsOpen("ClubTimeOut"));
    PressBack();
    EXPECT_TRUE(IsOpen(""));
}

} // namespace
