/*
 * Plays real machines in a test game and checks what the bar below the reels does: the windows it
 * opens, the bet it sets, the spins it starts and the tips it shows at the bet. A test opens a
 * scene with Enter, usually clears the window that a first visit brings, then presses nodes by
 * name or calls the bar's handlers, and lets frames pass before it looks. Machine, windows and
 * user data are singletons that outlast a scene, so a second Enter acts as a return visit, and
 * level, credits or stored bet have to be set before the step that reads them.
 */
#include "engine/core/Node.h"
#include "engine/core/World.h"
#include "engine/view/Button.h"
#include "engine/view/Text.h"
#include "framework/UIUtility.h"
#include "machine/GameData.h"
#include "machine/MachineController.h"
#include "machine/PuzzleMachine.h"
#include "machine/presentation/BetTipController.h"
#include "machine/presentation/BetTipsBase.h"
#include "machine/presentation/MachineBarBase.h"
#include "store/StoreController.h"
#include "tests/PopViews.h"
#include "tests/TestContent.h"
#include "tests/TestGame.h"
#include "ui/windows/WindowManager.h"
#include "userdata/CreditsManager.h"
#include "userdata/UserBasicData.h"
#include "userdata/UserDeviceLocalData.h"

#include <gtest/gtest.h>

using namespace engine;

namespace {

struct MachineBars : testing::Test, TestGame {
    // The reader and the name have to be in place before the scene opens, because the scene is
    // built from them. The half second lets it settle before a test looks for windows.
    void Enter(const char* name) {
        world.content.SetReader(ReadMachine(name));
        machine.SetMachineName(name);
        world.scenes.Open("Game");
        Play(0.5);
    }
    // Goes through the input at the node's place instead of clicking the button, so the length of
    // the press counts and a window in front can matter. The place is taken once, so press and
    // release hit the same spot even if the node moves. The name must exist in the machine's view.
    void Press(const char* name, double seconds = 0.1) {
        const Vec2 spot = machine.View()->GetNode().FindDeep(name)->WorldPosition();
        world.input.Press(spot);
        Play(seconds);
        world.input.Release(spot);
        Play(0.1);
    }
    // Searches the whole UI, since windows need not lie below the machine's view. Without such a
    // button nothing is clicked, and the expectations after the call have to notice it.
    void Answer(const char* button) { // a question in front of the machine
        if (const Node* found = UIUtility::FindObj(button))
            found->Get<Button>()->Click();
        Play(0.1);
    }
    // Returns at once if the machine is idle already, so the spin must have begun before this is
    // called.
    void WaitForTheEndOfTheRound() {
        while (machine.State != MachineState::Idle)
            Play(0.1);
    }

    MachineController& machine = MachineController::Instance();
    WindowManager& windows = WindowManager::Instance();
};

TEST_F(MachineBars, ShowTheRulesOnTheFirstVisitOnly) {
    Enter("M56");
    EXPECT_TRUE(windows.IsThereOpeningWindow());
    // Without this the window of the first visit would still be open and the last check would say
    // nothing about the second one.
    windows.ClearAllWindows();
    Enter("M56");
    EXPECT_FALSE(windows.IsThereOpeningWindow());
}

TEST_F(MachineBars, OpenTheRulesOnceHoweverOftenTheyAreAskedFor) {
    Enter("M56");
    EXPECT_TRUE(windows.IsThereOpeningWindow());
    // The rules are open already from the first visit. Had this call opened them again on top, the
    // single press on Close would leave one window behind.
    machine.View()->MachineBar().PayTableButtonDown();
    Play(1);
    Press("Close");
    EXPECT_FALSE(windows.IsThereOpeningWindow());
    // Asking again after they were closed has to work, so the guard against a second window may
    // not outlast the first.
    machine.View()->MachineBar().PayTableButtonDown();
    EXPECT_TRUE(windows.IsThereOpeningWindow());
}

TEST_F(MachineBars, KeepTheBetOfAPlayerWhoLeavesTheQuestionForTheJackpot) {
    BringPopViews(world);
    // This visit uses up the rules, so that the window of the next one is the question for the
    // jackpot.
    Enter("M9");
    windows.ClearAllWindows();
    UserBasicData::Instance().SetUserLevelData({20, 0}, false);
    // Entering takes the bet from here, so it is set before the second Enter.
    UserDeviceLocalData::Instance().BetNumber = 1000;
    Enter("M9");
    ASSERT_TRUE(world.status.Is("window", "JackpotSelect"));
    // Going back is neither of the two answers, and must leave the bet at 1,000 just as a refusal
    // would.
    windows.BackWindow();
    EXPECT_FALSE(windows.IsThereOpeningWindow());
    EXPECT_EQ(machine.GameData().BetAmount(), 1000u);
}

TEST_F(MachineBars, OfferTheHighestBetThatTheCreditsPayFor) {
    BringPopViews(world);
    Enter("M1");
    windows.ClearAllWindows();
    machine.SetBet(4); // 10,000
    // An ASSERT inside a lambda leaves only the lambda, so the test goes on after a failure here.
    const auto runOut = [this](std::uint64_t credits) {
        CreditsManager::Instance().SetCredits(credits);
        StoreController::TryShowOOCStore();
        Play(0.5);
        ASSERT_TRUE(world.status.Is("window", "OOCStore"));
    };
    // No bet is as low as 999, so there is nothing to play on with and the free offer takes that
    // place.
    runOut(999);
    EXPECT_FALSE(UIUtility::FindObj("Foot/PlayOn")->IsActive());
    EXPECT_TRUE(UIUtility::FindObj("Foot/Free")->IsActive());
    windows.ClearAllWindows();
    // One credit short of the present bet of 10,000, so the next one below, 5,000, is the highest
    // that can be paid.
    runOut(9'999);
    EXPECT_EQ(UIUtility::FindObj("PlayOn/Text")->Get<Text>()->text, "Or play on with a bet of 5,000");
    Answer("Foot/PlayOn");
    EXPECT_FALSE(world.status.Is("window", "OOCStore"));
    EXPECT_EQ(machine.GameData().BetAmount(), 5000u);
    // Shows that the lowered bet is really covered: the spin begins instead of the store coming
    // back.
    machine.SpinButtonDown();
    EXPECT_EQ(machine.State, MachineState::Spinning);
}

TEST_F(MachineBars, LeadAroundThePagesOfTheRulesThatTheMachineHas) {
    const struct {
        const char *machine, *forward, *back;
    } cases[] = {
        {"M81", "Wins Games Lines Wins ", "Lines Games "},
        {"M10", "Wins Games Wins Games ", "Games Wins "}, // has one line
        {"M1", "Wins Wins Wins Wins ", "Wins Wins "}};
    for (const auto& c : cases) {
        Enter(c.machine);
        Node& rules = *machine.View()->GetNode().FindDeep("PayTable");
        // Writes down the visible page before each click, so four times give the first page and
        // the three after it. All active pages are listed, so two at once would spoil the text as
        // well.
        const auto leaf = [&](const char* button, int times) {
            std::string shown;
            for (int i = 0; i < times; ++i) {
                for (const Node* page : rules.FindDeep("Content")->Children())
                    shown += page->IsActive() ? page->Name() + " " : "";
                rules.FindDeep(button)->Get<Button>()->Click();
            }
            return shown;
        };
        EXPECT_EQ(leaf("Right", 4), c.forward) << c.machine;
        // On M81 the four clicks end at Games. Opened anew, the rules stand at Wins, and one step
        // left wraps round to Lines; had they stayed at Games, it would lead to Wins.
        windows.ClearAllWindows();
        machine.View()->MachineBar().PayTableButtonDown();
        rules.FindDeep("Left")->Get<Button>()->Click();
        EXPECT_EQ(leaf("Left", 2), c.back) << c.machine << " begins with the first one again";
        // M1 has a single page and therefore no arrow. The string makes this a comparison of text,
        // not of pointers.
        EXPECT_EQ(rules.FindDeep("Right")->IsActive(), c.machine != std::string("M1"));
        windows.ClearAllWindows();
    }
}

TEST_F(MachineBars, TellTheHighestBetOnceAndNeverKeepThePlayerFromSpinning) {
    Enter("M56");
    windows.ClearAllWindows();
    machine.View()->MachineBar().MaxBetButtonDown();
    EXPECT_TRUE(windows.IsThereOpeningWindow());
    // Pressed while the window about the highest bet is still open: it must neither catch the
    // press nor hold up the spin.
    Press("Spin");
    EXPECT_EQ(machine.State, MachineState::Spinning);

    WaitForTheEndOfTheRound();
    machine.View()->MachineBar().MaxBetButtonDown();
    EXPECT_FALSE(windows.IsThereOpeningWindow());
}

TEST_F(MachineBars, SpinOnceForEachPullOfTheLever) {
    Enter("M1");
    windows.ClearAllWindows();
    // Taken before the first pull, so that the difference at the end shows exactly one bet,
    // however many pulls there were.
    const std::uint64_t credits = CreditsManager::Instance().Credits();
    Press("Rocker");
    EXPECT_EQ(machine.State, MachineState::Spinning);
    Press("Rocker");
    EXPECT_FALSE(machine.SpinData.IsUserForcedHalt) << "it is still on its way";
    EXPECT_EQ(CreditsManager::Instance().Credits(), credits - machine.GameData().BetAmount());
}

TEST_F(MachineBars, OfAMachinesOwnMayHaveAButtonForAutoSpin) {
    Enter("M81");
    windows.ClearAllWindows();
    // Held for two seconds, where a bar without a button for auto spin might take it as a wish for
    // that mode.
    Press("Spin", 2);
    EXPECT_EQ(machine.Mode, SpinMode::Normal) << "a long press is like any other";
    WaitForTheEndOfTheRound();

    Press("Auto");
    EXPECT_EQ(machine.Mode, SpinMode::Auto);
    EXPECT_EQ(machine.State, MachineState::Spinning);
    EXPECT_TRUE(machine.View()->GetNode().FindDeep("Auto")->Find("On")->IsActive());
    // Ends the mode at once, without waiting for the running round.
    Press("Auto");
    EXPECT_EQ(machine.Mode, SpinMode::Normal);
}

// The tip at the bet that is to be seen.
std::string Tip() {
    const Node* tips = MachineController::Instance().View()->GetNode().FindDeep("BetTips");
    std::string shown;
    // The names of all active faces run together: none gives an empty text, and two at once give
    // one that no test expects.
    for (const Node* face : tips->Children())
        shown += face->IsActive() ? face->Name() : "";
    return shown;
}

TEST_F(MachineBars, ShowWholeStarsHoweverFastTheBetChanges) {
    BetTipController::Instance().Init();
    Enter("M56");
    windows.ClearAllWindows();
    // From the lowest bet there is room for both presses on Add.
    machine.GameData().SetBetIndex(0);
    Press("Add");
    Play(0.15);
    const Node* star = machine.View()->GetNode().FindDeep("CollectCardBetTip")->FindDeep("Star0");
    EXPECT_LT(star->GetPlace().scale.x, 1) << "it is growing";
    // A short press, so that the second change comes while the star is still growing from the
    // first. The new growth must not start from, or stop at, the half-grown size.
    Press("Add", 0.02);
    Play(1);
    EXPECT_TRUE(star->IsActive());
    EXPECT_EQ(star->GetPlace().scale.x, 1);
}

TEST_F(MachineBars, TellWhyTheBetDoesNotChange) {
    BetTipController::Instance().Init();
    Enter("M56");
    windows.ClearAllWindows();
    GameData& data = machine.GameData();
    data.SetBetIndex(0);
    Press("Minus");
    EXPECT_EQ(Tip(), "Lowest");
    Press("Add");
    EXPECT_EQ(Tip(), "");
    // Each of these presses changes the bet, the one that reaches the highest included, so no tip
    // is due yet. It takes one more press, which changes nothing.
    while (!data.IsBetHighest())
        Press("Add");
    EXPECT_EQ(Tip(), "");
    Press("Add");
    EXPECT_EQ(Tip(), "Highest");
    Play(3.1);
    EXPECT_EQ(Tip(), "") << "it goes by itself";

    Press("Add");
    // Uses the input directly, as Press needs a node. The corner is far from the bar: a touch
    // anywhere takes the tip away, and already when it goes down, before the release.
    world.input.Press({0, 0});
    Play(0.05);
    EXPECT_EQ(Tip(), "") << "the player has seen it";
    world.input.Release({0, 0});

    machine.ShowBetUnlockedTipHandler.Raise();
    EXPECT_EQ(Tip(), "Unlock");
    Press("Spin");
    EXPECT_EQ(Tip(), "");
}

TEST_F(MachineBars, LeaveTheTipsAboutTheBetReadable) {
    BetTipController::Instance().Init();
    // The level sets the range of bets, so it has to be there before the first machine opens.
    UserBasicData::Instance().SetUserLevelData({60, 0}, false);
    CreditsManager::Instance().SetCredits(1'000'000'000);
    // Gives the bounds in the world, so that nodes from different branches can be compared. A
    // hidden node is reported, because its empty place would prove nothing. It is an EXPECT since
    // ASSERT can't be used in a function that returns a value.
    const auto area = [](const Node& node) {
        EXPECT_TRUE(node.IsActive()) << node.Path();
        return node.ToWorld().Bounds(node.LocalRect());
    };
    const struct {
        const char *machine, *nearBar;
    } cases[] = {
        {"M9", "JackpotRow/Tip"}, {"M16", "JackpotSingle/Tip"}, {"M66", "Post/1"}, {"M70", "Boards/Mini"}};
    for (const auto& c : cases) {
        Enter(c.machine);
        windows.ClearAllWindows();
        // Going to the highest bet first leaves room for Minus to change it, which brings up the
        // bubbles that are measured below.
        machine.View()->MachineBar().MaxBetButtonDown();
        machine.View()->MachineBar().MinusBetButtonDown();
        Play(0.4);
        const Rect nearBar = area(*UIUtility::FindObj(c.nearBar));
        for (const char* path : {"CollectCardBetTip/Bubble/Ground", "Tips/Bubble"})
            EXPECT_TRUE(Overlap(nearBar, area(*UIUtility::FindObj(path))).IsEmpty())
                << path << " on " << c.machine;
        windows.ClearAllWindows();
    }
}

// Takes the occasions that its template names.
class EagerTip : public BetTipsBase {
    COMPONENT(EagerTip, BetTipsBase)
public:
    // Accepts a bet that didn't change and refuses every other occasion. A refusal also clears the
    // flag, so an earlier tip doesn't stay up when the next occasion goes to another one.
    bool ShowBetTip(ShowTipsType occasion) override {
        _isShowTip = occasion == ShowTipsType::BetUnChange;
        return _isShowTip;
    }
    void CloseBetTip() override { _isShowTip = false; }
    bool IsShown() const { return _isShowTip; }
};
COMPONENT_TYPE(EagerTip)

TEST_F(MachineBars, LeaveTheWordToTheTipOfTheHighestLevel) {
    BetTipController::Instance().Init();
    const Content::Reader content = ReadMachine("M56");
    // Adds one template from memory and hands every other path on to the files of M56. The reader
    // is captured by value, so the world may keep the lambda.
    world.content.SetReader([content](const std::string& path) {
        return path == "Eager.json" ? std::optional<std::string>(R"({"components": {"EagerTip": {}}})")
                                    : content(path);
    });
    // These steps repeat Enter, which can't be called here because it would put the plain reader
    // back.
    machine.SetMachineName("M56");
    world.scenes.Open("Game");
    Play(0.5);
    windows.ClearAllWindows();
    // Registered twice on purpose: the assertion below allows a single instance.
    for (int i = 0; i < 2; ++i)
        BetTipController::Instance().RegisteBetTip({"Eager", 1});
    std::vector<EagerTip*> eager;
    machine.View()->GetNode().GetAllBelow(eager);
    ASSERT_EQ(eager.size(), 1u);

    machine.GameData().SetBetIndex(0);
    // The bet is the lowest already, so this is an occasion that the eager tip takes, and the
    // machine's own "Lowest" stays away.
    Press("Minus");
    EXPECT_TRUE(eager[0]->IsShown());
    EXPECT_EQ(Tip(), "");
    // The eager tip refuses this one, so the word passes to the machine's own tips.
    machine.ShowBetUnlockedTipHandler.Raise();
    EXPECT_FALSE(eager[0]->IsShown());
    EXPECT_EQ(Tip(), "Unlock");
}

TEST_F(MachineBars, OfferTheBetThatCanWinTheJackpotIfTheLevelAllowsIt) {
    // Puts the stored bet back to 10,000 each time, so that an earlier answer has no influence on
    // the visit.
    const auto enter = [&](float level) {
        UserBasicData::Instance().SetUserLevelData({level, 0}, false);
        UserDeviceLocalData::Instance().BetNumber = 10'000;
        Enter("M9");
    };
    // An entry under the machine's name makes this no first visit. Otherwise the rules would open
    // and be mistaken for the question.
    UserDeviceLocalData::Instance().FirstPlayMacthineDic->emplace("M9", "M9"); // knows the rules
    enter(7);
    EXPECT_FALSE(windows.IsThereOpeningWindow()) << "bets end at 30,000";

    // One level higher the bet of 50,000, to which Raise leads, is within reach, so the question
    // makes sense.
    enter(8);
    ASSERT_TRUE(windows.IsThereOpeningWindow());
    Answer("Stay");
    EXPECT_FALSE(windows.IsThereOpeningWindow());
    EXPECT_EQ(machine.GameData().BetAmount(), 10'000);

    // Entered without the helper, so the bet that Stay left is in force. The question comes again:
    // a refusal holds for one visit.
    Enter("M9");
    Answer("Raise");
    EXPECT_FALSE(windows.IsThereOpeningWindow());
    EXPECT_EQ(machine.GameData().BetAmount(), 50'000);

    // Now the stored bet is the 50,000 from Raise.
    Enter("M9");
    EXPECT_FALSE(windows.IsThereOpeningWindow()) << "this bet can win it";
}

} // namespace
