/*
 * Plays the tournament panel inside machine scenes and compares what it shows with what the
 * manager holds. A panel test enters a machine, changes the server's clock or replies, lets frames
 * run until replies and animations have had their time, and then reads nodes by name. For the
 * layout, the world rectangles of the panel's wide and narrow faces are held against those of
 * buttons and reels. Another test follows the prize window through account loads and scene
 * changes, and the last one tries single widgets apart from the panel.
 */
#include "engine/core/Node.h"
#include "engine/view/Button.h"
#include "engine/view/Text.h"
#include "events/AccountEvents.h"
#include "framework/RoutineUtil.h"
#include "framework/TovrelEventManager.h"
#include "framework/UIUtility.h"
#include "machine/MachineController.h"
#include "machine/PuzzleMachine.h"
#include "machine/symbols/PuzzleReelFrame.h"
#include "social/rules/TournamentManagerNew.h"
#include "social/tournaments/CoinsPoolItem.h"
#include "social/tournaments/CountTimeUI.h"
#include "social/tournaments/SelfTournamenItemEffect.h"
#include "social/tournaments/TournamentRewardUI.h"
#include "social/tournaments/TournamentViewNew.h"
#include "tests/KnownPlayer.h"
#include "tests/ReadTexts.h"
#include "tests/TestContent.h"
#include "ui/windows/UIManager.h"
#include "ui/windows/WindowManager.h"
#include "userdata/CreditsManager.h"
#include "userdata/TournamentScoreInfor.h"
#include "userdata/UserBasicData.h"
#include "utility/StringUtility.h"

using namespace engine;

namespace {

struct TournamentPanel : testing::Test, KnownPlayer {
    TournamentPanel() {
        UserBasicData::Instance().SetUserLevelData({100, 0}, false);
        GoTo(60);
    }
    // So many seconds after the beginning of a round.
    void GoTo(double seconds) const {
        constexpr std::int64_t kRound = 600;
        server.Control(
            R"({"clock": )" + std::to_string(kRound * 3'100'000 + seconds - double(std::time(nullptr))) +
            "}");
    }
    // The reader and the machine's name must be set before the scene opens, as it is built from
    // them. Windows that came up with the scene are then cleared, or they would stand before the
    // panel.
    void Enter(const std::string& name) {
        game.world.content.SetReader(ReadMachine(name));
        machine.SetMachineName(name);
        game.world.scenes.Open("Game");
        Play(0.3);
        WindowManager::Instance().ClearAllWindows();
        Play(0.3);
    }
    // Goes by the game's clock and not by the state of the network, so it also covers animations
    // and timers. It may run up to a frame longer than asked.
    void Play(double seconds) {
        for (const double end = game.world.clock.Time() + seconds; game.world.clock.Time() < end;)
            PlayOnline(1 / 60.0);
    }
    void Fetch() {
        manager.FetchTournamentUserInfo();
        Play(0.1);
    }
    // The name must exist below the panel of the open scene, since both searches are dereferenced
    // without a check.
    Node& Find(const char* name) const { return *UIUtility::FindObj("Tournament")->FindDeep(name); }
    void Press(const char* name) {
        Find(name).Get<Button>()->Click();
        Play(1.2);
    }
    std::uint64_t Prize(int rank) const {
        return TournamentHelperNew::CalculateRewardByRank(manager.Information(), rank);
    }
    // ReadTexts() ends each text with a bar, hence the one added here.
    static std::string Amount(std::uint64_t credits) {
        return StringUtility::FormatNumberString(credits, true, true) + "|";
    }

    MachineController& machine = MachineController::Instance();
    TournamentManagerNew& manager = TournamentManagerNew::Instance();
};

// World coordinates make nodes with different parents comparable.
Rect PlaceOf(const Node& node) {
    return node.ToWorld().Bounds(node.LocalRect());
}

// Climbs the parents until it meets top or runs out of them. A null pointer then means no, and a
// node counts as being below itself.
bool IsBelow(const Node* node, const Node& top) {
    while (node && node != &top)
        node = node->Parent();
    return node;
}

// Beside the reels, which players uncover by themselves.
std::string CoveredButton(const Node& face, const Node& panel) {
    std::vector<Button*> buttons;
    MachineController::Instance().View()->GetNode().GetAllBelow(buttons);
    for (const Button* button : buttons) {
        const Node& node = button->GetNode();
        // Hidden buttons cannot be covered, and the panel's own buttons lie on its face by design.
        // The first other button that overlaps is returned by its path, which names it in a failed
        // test; an empty string means none.
        if (node.IsActive() && !IsBelow(&node, panel) && !Overlap(PlaceOf(face), PlaceOf(node)).IsEmpty())
            return node.Path();
    }
    return "";
}

TEST_F(TournamentPanel, CoversNoButtonAndReelsOnlyWherePlayersWantIt) {
    // Windows of 16:9, 4:3 and 20:9.
    const Vec2 sizes[] = {{1920, 1080}, {1440, 1080}, {2400, 1080}};
    for (const std::string name :
         {"M56", "M61", "M70", "M76", "M81", "M87", "M91"}) { // all places of the panel
        for (const Vec2 size : sizes) {
            SCOPED_TRACE(name + " " + std::to_string(size.x));
            // Set before the scene opens, so that the panel chooses its first face for this size.
            game.world.screen.SetSize(size);
            Enter(name);
            const Node& panel = *UIUtility::FindObj("Tournament");
            const Node &wide = Find("Main/Main"), &narrow = Find("Rank/Rank");
            const bool coversReels =
                !Overlap(PlaceOf(wide), PlaceOf(machine.View()->ReelFrame().GetNode())).IsEmpty();
            // Exactly one of the two faces is visible.
            ASSERT_NE(wide.IsActive(), narrow.IsActive());
            // By itself the wide face opens only where it leaves the reels free.
            EXPECT_FALSE(wide.IsActive() && coversReels);
            if (wide.IsActive())
                EXPECT_EQ(CoveredButton(wide, panel), "");
            else
                EXPECT_EQ(CoveredButton(narrow, panel), "");
            // Changes to the other face. The wide one may lie over the reels now, since the player
            // asked for it, but still over no button.
            Press(wide.IsActive() ? "Board/Fold" : "Rank/Face");
            EXPECT_EQ(CoveredButton(wide.IsActive() ? wide : narrow, panel), "");
        }
    }
}

TEST_F(TournamentPanel, MakesRoomForTheReelsInAWindowThatBecomesNarrower) {
    Enter("M61");
    const Node& wide = Find("Main/Main");
    EXPECT_TRUE(wide.IsActive());
    game.world.screen.SetSize({1440, 1080});
    // The panel notices a new size after a while, not in the same frame.
    Play(2.2);
    EXPECT_FALSE(wide.IsActive());
    Press("Rank/Face");
    // As long as the wait in which the panel folded by itself before. A choice of the player must
    // outlast it.
    Play(2.2);
    EXPECT_TRUE(wide.IsActive()) << "the player wants it there";
}

TEST_F(TournamentPanel, FollowsTheRoundToItsResults) {
    Enter("M61");
    const Node &wide = Find("Main/Main"), &running = Find("CountDown"), &over = Find("TimeUp");
    const Node &top = Find("Top5"), &prizes = Find("Prizes");
    EXPECT_TRUE(Find("CountDown/5/Self").IsActive()) << "whoever has just come is the last one";
    // The row shows the rank, then the score.
    EXPECT_EQ(ReadTexts(Find("CountDown/5")), "200|0|");
    manager.ReportScore(50'000'000, "M61");
    Play(0.5);
    EXPECT_TRUE(Find("CountDown/1/Self").IsActive());
    EXPECT_EQ(ReadTexts(Find("CountDown/1")), "1|50M|");
    // The mark of the player's own row has to move with him from row 5 to row 1.
    EXPECT_FALSE(Find("CountDown/5/Self").IsActive());

    Press("Board/ShowPrizes");
    EXPECT_EQ(ReadTexts(Find("Prizes/Pool")), Amount(manager.Information().Pool));
    Press("Board/ShowTop5");
    EXPECT_TRUE(top.IsActive() && !prizes.IsActive());
    EXPECT_EQ(ReadTexts(Find("Top5/1")), Amount(Prize(1)) + "50,000,000|") << ReadTexts(Find("Top5/1"));

    // After a failed fetch neither face is shown. The next good reply brings the wide one back,
    // but with the list of the top five closed.
    server.Control(R"({"routes": {"/rank/get_info": {"status": 500}}})");
    Fetch();
    EXPECT_FALSE(wide.IsActive() || Find("Rank/Rank").IsActive());
    server.Control(R"({"routes": null})");
    Fetch();
    EXPECT_TRUE(wide.IsActive() && !top.IsActive());
    // Opened again so that the end of the round has something to close.
    Press("Board/ShowTop5");

    GoTo(571);
    Fetch();
    EXPECT_TRUE(over.IsActive() && !running.IsActive() && !top.IsActive());
    EXPECT_EQ(ReadTexts(Find("TimeUp/1")), "#1|" + Amount(Prize(1)) + "50,000,000|");
    // The results already show the winners, so the button has no effect now.
    Press("Board/ShowTop5");
    EXPECT_FALSE(top.IsActive());
    Press("Board/Fold");
    EXPECT_EQ(ReadTexts(Find("Rank/Rank")), "1st|");
}

TEST_F(TournamentPanel, HurriesInTheLastSeconds) {
    Enter("M61");
    // Fractions are cut off and hours left out: 3725.9 seconds are 1 hour, 2 minutes and 5.9
    // seconds and read "02:05". The text turns yellow at 01:15 and red at 00:10, when the alarm
    // starts as well; at 00:00 the alarm is off again. The fraction of .9 leaves room for the
    // tenth of a second that Fetch() plays, which would otherwise change the text.
    const struct {
        const char *seconds, *text;
        Color color;
        bool isAlarm;
    } cases[] = {
        {"3725.9", "02:05", {255, 255, 255, 255}, false},
        {"76.9", "01:16", {255, 255, 255, 255}, false},
        {"75.9", "01:15", {255, 235, 4, 255}, false},
        {"11.9", "00:11", {255, 235, 4, 255}, false},
        {"10.9", "00:10", {255, 0, 0, 255}, true},
        {"0.9", "00:00", {255, 0, 0, 255}, false},
    };
    for (const auto& [seconds, text, color, isAlarm] : cases) {
        // The body is itself JSON inside a JSON string, hence the escaped quotes.
        server.Control(
            R"({"routes": {"/rank/get_info": {"body": "{\"error\": 0, \"bet\": 5, \"state\": 1, \"pool\": 0, \"rankInfo\": [], \"timeRemain\": )" +
            std::string(seconds) + R"(}"}}})");
        Fetch();
        EXPECT_EQ(Find("CountDown/Time").Get<Text>()->text, text);
        EXPECT_EQ(Find("CountDown/Time").Get<Text>()->color, color) << text;
        EXPECT_EQ(Find("CountDown/Alarm").IsActive(), isAlarm) << text;
    }
}

TEST_F(TournamentPanel, LeavesThePrizeToAWindowThatComesBetweenTwoRounds) {
    Enter("M56");
    manager.ReportScore(50'000'000, "M56");
    Play(0.1);
    GoTo(571);
    manager.CheckReward();
    Play(0.1);
    ASSERT_TRUE(manager.PendingReward());
    const std::uint64_t prize = manager.PendingReward()->Coins,
                        credits = CreditsManager::Instance().Credits();
    // Each call is a new attempt to open the window, not merely a question.
    const auto isShown = [this] {
        TournamentRewardUI::TryShowTournamentReward();
        return game.world.status.Is("window", "TournamentReward");
    };
    // The window must not break into a spin, whatever the mode; it has to wait until the machine
    // is idle.
    machine.View()->SetSpinMode(SpinMode::Auto);
    machine.State = MachineState::Spinning;
    EXPECT_FALSE(isShown());
    machine.State = MachineState::Idle;
    EXPECT_TRUE(isShown());
    // Showing the prize ends the automatic spins, which would otherwise go on behind the window.
    EXPECT_EQ(machine.Mode, SpinMode::Normal);
    // The window goes without paying, so the prize stays pending and can be shown again.
    WindowManager::Instance().ClearAllWindows(); // as each change of scene does
    EXPECT_TRUE(isShown());
    Play(0.1);
    TovrelEventManager::instance().Raise(UserDataLoadEvent()); // the prize may be another player's now
    EXPECT_FALSE(isShown());
    // The load has dropped the pending prize. The server still names it, so asking again brings it
    // back.
    manager.CheckReward();
    Play(0.1);
    EXPECT_TRUE(isShown());
    Play(2.5);
    EXPECT_EQ(ReadTexts(*UIUtility::FindObj("Window/Rank/Number")), "1st|");
    EXPECT_EQ(
        ReadTexts(*UIUtility::FindObj("Window/Credits")),
        StringUtility::FormatNumberStringWithComma(prize) + "|");

    // Leaving the window by the back button collects the prize.
    WindowManager::Instance().BackWindow();
    EXPECT_EQ(CreditsManager::Instance().Credits() - credits, prize);
    EXPECT_FALSE(isShown());
    // The prize is collected and another window is open. The load event, which took the reward
    // window away before, must leave this one alone.
    UIManager::Instance().OpenQuitGameUI();
    TovrelEventManager::instance().Raise(UserDataLoadEvent());
    EXPECT_TRUE(game.world.status.Is("window", "QuitGameUI")) << "the prize was on its way out";
}

TEST(TournamentWidgets, ShowWhatTheyAreTold) {
    TestGame game;
    game.world.content.SetReader(ReadMachine("M56"));
    RoutineUtil::Init();
    Node& view = *UIUtility::CreateObj("Tournament/Widgets");
    game.Play(0.1);
    auto& time = *view.GetBelow<CountTimeUI>();
    // 3725 seconds are 62 minutes and 5 seconds; the hour is dropped and each digit is a text of
    // its own.
    time.SetValue(std::chrono::seconds(3725));
    EXPECT_EQ(ReadTexts(time.GetNode()), "0|2|:|0|5|");
    view.GetBelow<CoinsPoolItem>()->SetValue(1'234'567'890, TournamentMatchSection::Big);
    // The amount is cut and not rounded: 1,234.56789 million would round to 1,234.568M.
    EXPECT_EQ(ReadTexts(*view.Find("Pool")), "10,000+ BET|1,234.567M|");

    const Node& digit = *view.Find("Time/S1/Digit");
    time.Start(time.TimerFlickerEffect(&time, 2, 0.6f, 0.3f, 1.5f, 0.8f));
    // The effect is looked at after 0.28 seconds, when the digit is enlarged, after 0.58, when it
    // has faded, and after 2.58, when size and alpha must be back at exactly 1.
    game.Play(0.28);
    EXPECT_GT(digit.GetPlace().scale.x, 1.3f);
    game.Play(0.3);
    EXPECT_LT(digit.alpha, 0.7f);
    game.Play(2);
    EXPECT_EQ(digit.GetPlace().scale.x, 1);
    EXPECT_EQ(digit.alpha, 1);

    const Node& up = *view.Find("Change/Up");
    view.GetBelow<SelfTournamenItemEffect>()->ShowUpEffect();
    game.Play(0.5);
    EXPECT_TRUE(up.IsActive());
    view.SetActive(false);
    game.Play(1);
    // IsActive() would be false merely because the view is hidden, so the node's own flag is read.
    // It shows that the effect has cleaned up although its view was switched off halfway.
    EXPECT_FALSE(up.IsActiveSelf()) << "it ends without its view";
}

} // namespace
