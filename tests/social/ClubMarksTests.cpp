/*
 * Plays the lobby and a machine with the club's popups, badges and tips in place, and checks what
 * the player sees by node path. The fixture lets the tip and mark controllers listen first and
 * then opens the club, which needs an answer from the test server about the time. From there tests
 * change points, bets or the server's behaviour and let frames pass. Several of them silence the
 * time route, because the club's views depend on a time that is sure.
 */
#include "social/club/ClubMarks.h"

#include "core/spin/PlayedMachine.h"
#include "engine/view/Image.h"
#include "engine/view/Text.h"
#include "events/MachineEvents.h"
#include "events/SceneEvents.h"
#include "machine/GameData.h"
#include "machine/MachineController.h"
#include "machine/presentation/BetTipController.h"
#include "social/club/ClubPopViews.h"
#include "tests/TestContent.h"
#include "tests/social/ClubGame.h"
#include "userdata/UserBasicData.h"
#include "userdata/UserDeviceLocalData.h"

namespace {

struct ClubMarksTest : ClubGame {
    ClubMarksTest() {
        // Both have to listen before OpenClub raises the scene event, or they would miss the lobby
        // they are to mark.
        BetTipController::Instance().Init();
        ClubMarks::Instance().Init();
        OpenClub();
    }
    void EnterMachine() {
        world.content.SetReader(ReadMachine("M56"));
        MachineController::Instance().SetMachineName("M56");
        world.scenes.Open("Game");
        Play(0.5);
        TovrelEventManager::instance().Raise(LoadSceneFinishedEvent{"MainMapNew", "Game"});
    }
    static const std::string& TextOf(const char* path) {
        return UIUtility::FindObj(path)->Get<engine::Text>()->text;
    }
};

TEST_F(ClubMarksTest, CountDownAStageAndCloseWithIt) {
    // 90,061 seconds are 86,400 + 3,600 + 60 + 1, hence one day and 01:01:01. The tenth of a
    // second played below is too short for the text to count down.
    ClubBarFullPopView::TryOpen(ClubStage::ClubStageOne, 90'061);
    ClubBarFullPopView::TryOpen(ClubStage::ClubStageTwo, 90'061);
    Play(0.1);
    EXPECT_EQ(TextOf("Frame/One/Time/Text"), "1d  01:01:01");
    PressBack();
    EXPECT_TRUE(IsOpen("")) << "there was only one";

    // Three seconds are over within the 4.5 played here, and the window then closes without a key.
    ClubBarFullPopView::TryOpen(ClubStage::ClubStageTwo, 3);
    Play(0.5);
    EXPECT_TRUE(IsSeen("ClubBarFull/Frame/Two"));
    Play(4);
    EXPECT_TRUE(IsOpen(""));
}

TEST_F(ClubMarksTest, LeadIntoTheClubWithoutLosingWhatWaits) {
    ClubBarFullPopView::TryOpen(ClubStage::ClubStageOne, 60);
    ClubTimeoutPopView::TryOpen();
    Play(0.5);
    Press("ShowMe");
    EXPECT_TRUE(IsOpen("ClubSystemView"));
    PressBack();
    EXPECT_TRUE(IsOpen("ClubTimeOut"));
}

TEST_F(ClubMarksTest, PayCreditsWhenThePlayerTakesThemAndKeepThemOtherwise) {
    EXPECT_FALSE(ClubCollectRewardPopView::TryOpen());
    UserBasicData::Instance().ClubData->DepositCredits = 1'234'567;
    ASSERT_TRUE(ClubCollectRewardPopView::TryOpen());
    EXPECT_FALSE(ClubCollectRewardPopView::TryOpen());
    // Thousands are cut off, not rounded: 1,234,567 would otherwise read 1235K.
    EXPECT_EQ(TextOf("ClubCollectReward/Frame/Credits/Text"), "1234K");
    Play(0.5);
    // A forced close pays nothing and leaves the deposit as it was, which is why the window can
    // open again below. After GotIt the deposit is spent and the window refuses.
    WindowManager::Instance().ClearAllWindows();
    Play(0.5);
    EXPECT_EQ(Gain(), 0u);

    ASSERT_TRUE(ClubCollectRewardPopView::TryOpen());
    Play(0.5);
    Press("GotIt");
    EXPECT_EQ(Gain(), 1'234'567u);
    EXPECT_FALSE(ClubCollectRewardPopView::TryOpen());
}

// It may have waited until the club opens for the player, who is in a machine then.
TEST_F(ClubMarksTest, TellOfAPassWithoutEndingAutoSpin) {
    ClubGetCardView::TryOpen(/*days=*/1, /*points=*/0, {});
    Play(7);
    EXPECT_TRUE(IsOpen("ClubGetExperienceCard"));
    // The seven seconds before this show that the window waits for the player in the normal mode;
    // in Auto it goes by itself, so the spins can continue.
    PlayedMachine::Instance().Mode = SpinMode::Auto;
    Play(7);
    EXPECT_TRUE(IsOpen(""));
}

TEST_F(ClubMarksTest, GoOnAfterAPassHoweverItsWindowEnds) {
    int ends = 0;
    const auto open = [&](int points) {
        ClubGetCardView::TryOpen(7, points, [&] { ++ends; });
        Play(0.5);
    };
    open(1400);
    EXPECT_TRUE(IsSeen("Frame/Points"));
    EXPECT_FALSE(IsSeen("Frame/Days"));
    EXPECT_EQ(TextOf("Frame/Points/Points/Text"), "1,400");
    Press("GotIt");
    EXPECT_EQ(ends, 1);
    open(0);
    EXPECT_TRUE(IsSeen("Frame/Days"));
    WindowManager::Instance().ClearAllWindows();
    // No frame is played after the forced close, so the callback has to run within ClearAllWindows
    // itself.
    EXPECT_EQ(ends, 2);
    open(0);
    PressBack();
    EXPECT_EQ(ends, 3);
}

TEST_F(ClubMarksTest, HideWindowsWhileTheServerIsAskedForTheTime) {
    club.AddClubPoints(kBar, "Test");
    ClubBarFullPopView::TryOpen(ClubStage::ClubStageOne, 60); // in truth it is a day
    Play(0.5);
    NetworkTimeHelper& time = NetworkTimeHelper::Instance();
    time.UpdateServerTime();
    EXPECT_FALSE(IsSeen("ClubBarFull"));
    WaitFor([&] { return !time.IsGettingServerTime(); }, 1 / 60.0);
    Play(0.1);
    EXPECT_TRUE(IsSeen("ClubBarFull"));
    // The window was opened with 60 seconds but takes the countdown from the club once the time
    // has come. The server names the same moment again, so the stage that began with the points
    // above has its full day left.
    EXPECT_EQ(TextOf("Frame/One/Time/Text"), "1d  00:00:00");

    ClubTimeoutPopView::TryOpen();
    server.Control(R"({"routes": {"/time": {"silent": true}}})");
    time.UpdateServerTime();
    WaitFor([&] { return !time.IsGettingServerTime(); }, 1 / 60.0);
    EXPECT_TRUE(IsOpen("")) << "the one that has waited doesn't come either";
}

TEST_F(ClubMarksTest, SayInTheLobbyWhyTheClubIsClosed) {
    EXPECT_TRUE(IsSeen("Club/Normal"));
    EXPECT_FALSE(IsSeen("Club/Normal/RedDot"));
    club.AddClubPoints(kBar, "Test");
    EXPECT_TRUE(IsSeen("Club/Normal/RedDot")) << "members can check in";

    server.Control(R"({"routes": {"/time": {"silent": true}}})");
    NetworkTimeHelper::Instance().UpdateServerTime();
    EXPECT_FALSE(IsSeen("Club/Normal"));
    // The first tip belongs to a question still under way, the second to one that has gone
    // unanswered.
    for (const char* tip : {"Synchronizing time ...", "Can not get correct time!"}) {
        Press("Club/Disabled");
        EXPECT_TRUE(UIUtility::FindObj("CommonTipsUI")->GetBelow<engine::Text>()->text.starts_with(tip));
        Press("CommonTipsUI/Confirm");
    }
}

TEST_F(ClubMarksTest, AreGoldenInALobbyThatIsEnteredLater) {
    club.AddClubPoints(kBar, "Test");
    // The stage has changed before this scene opens, so the marks must read the current state on
    // entry instead of waiting for a change event.
    world.scenes.Open("MainMapNew");
    Play(0.5);
    EXPECT_TRUE(UIUtility::FindObj("Top")->Get<engine::Image>()->sprite.ends_with("_gold"));
    EXPECT_EQ(TextOf("Buff/Badge/Time"), "Club 1.5X");
}

TEST_F(ClubMarksTest, CountSpinsInMachinesWhileTheTimeIsSure) {
    EnterMachine();
    EXPECT_EQ(TextOf("ClubEntrance/Pill/Text"), "0/100");
    NetworkTimeHelper& time = NetworkTimeHelper::Instance();
    server.Control(R"({"routes": {"/time": {"silent": true}}})");
    time.UpdateServerTime();
    EXPECT_FALSE(IsSeen("ClubEntrance"));
    Play(2.5);
    // Hidden at once when the time is in doubt, the entrance is removed altogether after a while.
    // It has to be built anew when the time is back.
    EXPECT_EQ(UIUtility::FindObj("ClubEntrance"), nullptr);

    server.Control(R"({"routes": {"/time": {"silent": false}}})");
    // Nothing here asks again, so the helper has to repeat the question by itself.
    WaitFor([&] { return time.IsServerTimeGetted() && !time.IsGettingServerTime(); }, 1 / 60.0);
    EXPECT_TRUE(IsSeen("ClubEntrance"));
}

TEST_F(ClubMarksTest, TellOnceInAVisitWhichBetsCount) {
    UserBasicData::Instance().SetUserLevelData({10, 0}, false);
    EnterMachine();
    MachineController& machine = MachineController::Instance();
    // Answers with the tip that shows right after a spin at this bet index. As no time passes in
    // between, a spin that gives an empty answer has also taken away the tip of the spin before.
    const auto tip = [&](int bet) {
        machine.GameData().SetBetIndex(bet);
        TovrelEventManager::instance().Raise(SpinEvent());
        return IsSeen("ClubBetTip/Counts") ? "counts" : IsSeen("ClubBetTip/CountsNot") ? "too low" : "";
    };
    EXPECT_STREQ(tip(3), "too low");
    EXPECT_STREQ(tip(2), "");
    EXPECT_STREQ(tip(4), "counts");
    Play(3.1);
    EXPECT_FALSE(IsSeen("ClubBetTip/Counts"));
    EXPECT_STREQ(tip(5), "");
    // Index 0 is too low like index 3, but that tip has been given in this visit.
    EXPECT_STREQ(tip(0), "");
}

} // namespace
