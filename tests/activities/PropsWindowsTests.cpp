/*
 * Plays through the windows of a NewBingo event with simulated time and checks what a player would
 * see. The fixture opens a season with one event and hands rewards to the shared
 * NewBingoActivityController; Play then lets time pass, Press pushes buttons, and IsOpen and
 * TextOf read the result. The tests follow a prize from its tip through the charging battery to
 * the cards, break that chain by closing the event, and compare the progress shown and the
 * testers' console with the record in NewBingoActivity.
 */
#include "activities/bingo/NewBingoActivityController.h"
#include "activities/bingo/rules/NewBingoActivity.h"
#include "activities/rules/ActivityManager.h"
#include "cards/rules/SummaryHold.h"
#include "engine/view/Image.h"
#include "engine/widgets/TextInput.h"
#include "events/LobbyEvents.h"
#include "tests/cards/SeasonWindows.h"
#include "ui/scenes/ScenesController.h"
#include "ui/windows/WindowManager.h"

using engine::Node;

namespace {

// A player in the middle of a cycle, in a season of cards that has one for him.
struct PropsWindows : SeasonWindows {
    // Event() is static because it is called for the base, before this object exists. The members
    // follow the base, so the controller is fetched and Init runs when the season and its event
    // are already there.
    PropsWindows() : SeasonWindows(1, {Event()}) {
        events.Init();
        AddCards({CardSysConfig::Instance().GetCardDatas(true, false).front()->Id});
    }
    static ActivityData Event() {
        ActivityData event;
        event.ID = 2;
        event.Type = ActivityType::NewBingo;
        event.StartDate = kNow;
        event.EndDate = kNow + 7 * kDay;
        event.BundleName = "bingo1";
        return event;
    }
    static void LoadOtherData() { // which closes all events and opens them anew
        TovrelEventManager::instance().Raise(UserDataLoadEvent());
    }
    void PopLevelPrize(int level) {
        PropsReward prize{
            .type = PropsRewardType::LevelPrize, .credits = 1000, .cards = 1, .levelProgress = level};
        // Level 6 completes a cycle. Its final prize is a second tip, which the first one carries
        // as a callback to be called later, so a test can end the event while that call is still
        // to come. The callback captures the fixture, which lives until the test is over.
        if (level == 6)
            prize.finalPrizeCallBack = [this] {
                events.TryPopRewardTips({.type = PropsRewardType::FinalPrize, .credits = 9000, .cards = 1});
            };
        events.TryPopRewardTips(prize);
        // The tip needs a moment to open before a test can press its Collect.
        Play(0.5);
    }
    static std::string Tip() { return TextOf("Active_RewardTips/Frame/Title"); }

    NewBingoActivityController& events = NewBingoActivityController::Instance();
};

TEST_F(PropsWindows, FillTheBatteryAfterALevelAndThenShowFinalPrizeAndCards) {
    events.OpenPrimaryView();
    PopLevelPrize(6);
    Press("Active_RewardTips/Frame/Collect");
    EXPECT_TRUE(IsOpen("Active_PrimaryView"));
    const Node& battery = *UIUtility::FindObj("Active_PrimaryView/Charge");
    EXPECT_TRUE(battery.IsActive());
    // A step back has to be ignored while the battery charges, as the callback with the final
    // prize is still to come.
    WindowManager::Instance().BackWindow();
    Play(1.2);
    EXPECT_TRUE(IsOpen("Active_PrimaryView")) << "it can't be left meanwhile";
    EXPECT_GT(UIUtility::FindObj("Charge/Battery/Fill")->Get<engine::Image>()->fill, 0.95f);
    Play(1);
    EXPECT_FALSE(battery.IsActive());
    EXPECT_EQ(Tip(), "FINAL PRIZE!");
    // The tip waits about 15 seconds for a player who doesn't press Collect: after 14 more it is
    // still open, after 16 it has given way to the cards.
    Play(14);
    EXPECT_TRUE(IsOpen("Active_RewardTips")) << world.status.ToJson();
    Play(2);
    EXPECT_TRUE(IsOpen("CardSysSummary")) << "the tip has closed by itself";
}

TEST_F(PropsWindows, ShowNewCardsAfterTheLastOfTheTips) {
    // The card of this first tip is held back when the second one takes its place. Shown at once,
    // the summary would get in the way of the booster.
    events.TryPopRewardTips({.type = PropsRewardType::FinalPrize, .credits = 9000, .cards = 1});
    Play(0.5);
    events.TryPopRewardTips({.type = PropsRewardType::Booster, .seconds = 60});
    Play(0.5);
    EXPECT_EQ(Tip(), "BOOSTER");
    EXPECT_TRUE(IsOpen("Active_RewardTips"));
    Press("Active_RewardTips/Frame/Collect");
    EXPECT_TRUE(IsOpen("CardSysSummary"));
}

// Then others may show the cards.
TEST_F(PropsWindows, LeaveNothingBehindWhenTheirEventEnds) {
    // Each moment stops the chain in another state: at the click itself, just after it, and then
    // early and late in the charge of the battery. The hold on the card summary has to be released
    // in all of them.
    for (const double moment : {0.0, 0.05, 0.5, 1.9}) { // of a tip that closes
        events.OpenPrimaryView();
        PopLevelPrize(6);
        UIUtility::FindObj("Active_RewardTips/Frame/Collect")->Get<engine::Button>()->Click();
        Play(moment);
        LoadOtherData();
        Play(5);
        EXPECT_TRUE(IsOpen("")) << moment << world.status.ToJson();
        EXPECT_FALSE(SummaryHold::IsHeld()) << moment;
    }
}

TEST_F(PropsWindows, BringTheMachinesBackHoweverTheyEnd) {
    Heard<MainMapMachineActiveEvent> lobby;
    const std::pair<const char*, std::function<void()>> ends[] = {
        {"close button", [this] { Press("Active_PrimaryView/Frame/Close"); }},
        {"play", [this] { Press("Cells/1/Doing/Play"); }},
        {"end of the event", LoadOtherData},
        {"other scene", [] { ScenesController::Instance().EnterMainMapScene({}); }}};
    // The recorder outlives the rounds, but a round can't pass on an old message: the one before
    // should have left Show at true, and the first check wants false.
    for (const auto& [name, end] : ends) {
        WindowManager::Instance().ClearAllWindows();
        events.OpenPrimaryView();
        Play(0.5);
        EXPECT_FALSE(lobby.events.back().Show) << name;
        end();
        Play(2);
        EXPECT_TRUE(lobby.events.back().Show) << name;
        EXPECT_FALSE(IsOpen("Active_PrimaryView")) << name;
    }
}

TEST_F(PropsWindows, OpenFromTheirPanelInTheLobby) {
    Node& panel = *UIUtility::CreateObj("Activities/bingo1/Billboard");
    panel.FindDeep("Play")->Get<engine::Button>()->Click();
    Play(1);
    EXPECT_TRUE(IsOpen("Active_PropStore")) << "who has no balls";
    Press("Active_PropStore/Frame/Close");
    Play(1);
    EXPECT_TRUE(IsOpen("Active_PrimaryView"));
}

TEST_F(PropsWindows, ShowHowFarThePlayerIs) {
    NewBingoUserData data = ActivityManager::Opened<NewBingoActivity>()->UserData();
    // Seven levels make one full cycle of six and one level of the next: the text says cycle 2,
    // cell 1 is passed, cell 2 is being played and cell 3 is locked.
    data.Level = 7;
    data.DiceNum = 3;
    ActivityManager::Opened<NewBingoActivity>()->ReplaceUserData(data);
    events.OpenPrimaryView();
    Play(1);
    EXPECT_TRUE(IsShown("Cells/1/Pass"));
    EXPECT_TRUE(IsShown("Cells/2/Doing"));
    EXPECT_EQ(TextOf("Cells/2/Doing/Dice"), "BALLS LEFT: 3");
    EXPECT_TRUE(IsShown("Cells/3/Locked"));
    EXPECT_EQ(TextOf("Frame/Cycle/Text"), "2");
    // The open window follows the record at once, with no time played in between: 3 + 2 = 5.
    ActivityManager::Opened<NewBingoActivity>()->AddDice(2);
    EXPECT_EQ(TextOf("Cells/2/Doing/Dice"), "BALLS LEFT: 5");
}

TEST_F(PropsWindows, LetTestersChangeTheRecord) {
    events.TryPopWindow("Active_TestConsole");
    Play(0.5);
    Press("Active_TestConsole/Frame/Change");
    // Awkward input for the fields: 2 in a flag ends as false, 257 keeps its low byte (257 - 256 =
    // 1), and an empty input counts as 0.
    const std::pair<std::string, std::string> values[] = {
        {"NeedTutorial", "2"}, {"SmallLevel", "257"}, {"FinalPrize", "5000"}, {"DiceNum", ""}};
    for (Node* line : UIUtility::FindObj("Active_TestConsole/Table/Frame/Inputs")->Children()) {
        for (const auto& [name, value] : values) {
            if (line->GetBelow<engine::Text>()->text == name)
                line->GetBelow<engine::TextInput>()->SetValue(value);
        }
    }
    ActivityManager::Opened<NewBingoActivity>()->AddDice(8); // the console's copy has none
    // Saving replaces the whole record with the copy, so the 8 balls added since then are gone.
    Press("Active_TestConsole/Table/Frame/Save");
    const NewBingoUserData& data = ActivityManager::Opened<NewBingoActivity>()->UserData();
    EXPECT_FALSE(data.NeedTutorial);
    EXPECT_EQ(data.SmallLevel, 1);
    EXPECT_EQ(data.FinalPrize, 5000u);
    EXPECT_EQ(data.DiceNum, 0u);
    EXPECT_EQ(
        NewBingoUserDataManager::DecodeUserData(*UserBasicData::Instance().NewBingoDataBytes).FinalPrize,
        5000u);
    Press("Active_TestConsole/Frame/Prize");
    Press("Active_TestConsole/Frame/Save"); // the copy has the new one, too
    EXPECT_GT(data.FinalPrize, 5000u);
}

} // namespace
