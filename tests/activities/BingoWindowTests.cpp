#include "activities/bingo/NewBingoActivityController.h"
#include "activities/bingo/rules/NewBingoActivity.h"
#include "engine/view/Button.h"
#include "engine/view/Text.h"
#include "events/AccountEvents.h"
#include "framework/UIUtility.h"
#include "tests/PopViews.h"
#include "tests/activities/PropsEvent.h"
#include "utility/StringUtility.h"

#include <gtest/gtest.h>

namespace {

// A player with balls at the card of the open event.
struct BingoWindow : testing::Test, PropsEvent<NewBingoActivity> {
    BingoWindow() : PropsEvent(ActivityType::NewBingo, "bingo1") {
        BringPopViews(world);
        world.scenes.Open("MainMapNew");
        ActivityManager::Instance().Init();
        controller.Init();
        Play(0.5);
        event->AddDice(100);
    }
    void Come() {
        WindowManager::Instance().ClearAllWindows(); // such as the guidance
        controller.OpenBoard();
        Play(0.5);
    }

    const NewBingoUserData& Data() const { return event->UserData(); }
    // All balls of the card's pattern have come but one.
    void LeaveOneBall(int level, int smallLevel) {
        const NewBingoActivityConfig& config = event->Config();
        NewBingoUserData data = Data();
        data.Level = level;
        data.SmallLevel = static_cast<std::uint8_t>(smallLevel);
        data.RefreshNewMapBingoes();
        data.WinType = static_cast<std::uint8_t>(
            config.GetWinTypeFromGroupByRandom(config.GetSmallLevelWinGroup(level, smallLevel)));
        for (const int cell : config.FindWinType(data.WinType)->combination) {
            if (const auto number = data.MapBingoes[static_cast<std::size_t>(cell)]; number != 0)
                data.CollectedBingoes.push_back(number);
        }
        data.CollectedBingoes.pop_back();
        const int planned = config.GetSmallLevelDifficulty(level, smallLevel);
        for (std::uint8_t other = 1; std::cmp_less(data.CollectedBingoes.size(), planned); ++other) {
            if (std::ranges::count(data.MapBingoes, other) == 0)
                data.CollectedBingoes.push_back(other);
        }
        event->ReplaceUserData(data);
    }

    static engine::Button& PlayButton() {
        return *UIUtility::FindObj("Active_Bingo/Machine/Play")->Get<engine::Button>();
    }
    static std::string TextOf(const std::string& path) {
        return UIUtility::FindObj("Active_Bingo/" + path)->Get<engine::Text>()->text;
    }
    static std::string TipText(const std::string& path) {
        return UIUtility::FindObj("Active_RewardTips/Frame/" + path)->Get<engine::Text>()->text;
    }
    static std::string TipCredits() { return TipText("Lines/Credits/Text"); }
    void CollectTip() {
        UIUtility::FindObj("Active_RewardTips/Frame/Collect")->Get<engine::Button>()->Click();
        Play(0.5);
    }
    bool IsOpen(const char* window) const { return world.status.Is("window", window); }

    NewBingoActivityController& controller = NewBingoActivityController::Instance();
};

TEST_F(BingoWindow, ShowsTheFinishedCardAloneUntilTheNextOneComes) {
    Come();
    const std::string prize = TextOf("Prize/Amount");
    for (int balls = 0; Data().Level == 0; ++balls) {
        ASSERT_LT(balls, 60);
        while (!PlayButton().interactable) // a ball rolls, or a card is finished
            Play(0.1);
        EXPECT_EQ(TextOf("CardOf/Text"), std::to_string(Data().SmallLevel + 1) + "/2");
        EXPECT_EQ(TextOf("Machine/Balls/Text"), std::to_string(Data().DiceNum));
        PlayButton().Click();
    }
    Play(3);
    event->AddDice(5); // the record is further, and is saved by others, too
    EXPECT_EQ(TextOf("Prize/Amount"), prize);
    EXPECT_EQ(TextOf("Prize/Name/Level"), "1");
    EXPECT_EQ(TextOf("CardOf/Text"), "2/2");
    Play(3);
    EXPECT_EQ(TipCredits(), prize);
}

TEST_F(BingoWindow, TellsBothPrizesAtTheEndOfACycleOverThePrimaryView) {
    const int last = event->Config().LevelCount - 1;
    LeaveOneBall(last, event->Config().GetSmallLevelCount(last) - 1);
    const std::string levelPrize = StringUtility::FormatNumberStringWithComma(event->GetLevelPrize(last)),
                      finalPrize = StringUtility::FormatNumberStringWithComma(Data().FinalPrize);
    Come();
    PlayButton().Click();
    Play(6);
    EXPECT_EQ(TipCredits(), levelPrize);
    CollectTip();
    EXPECT_TRUE(IsOpen("Active_PrimaryView"));
    Play(2.5);
    EXPECT_EQ(TipCredits(), finalPrize);
    CollectTip();
    EXPECT_TRUE(IsOpen("Active_PrimaryView"));
}

TEST_F(BingoWindow, TellsTheEndOfDoubleBallsAfterTheNextRollIfACardIsFinished) {
    LeaveOneBall(0, 0);
    NewBingoUserData data = Data();
    data.UnUsedPropCs = {6};
    event->ReplaceUserData(data);
    Come();
    CollectTip(); // of their beginning
    Play(2);
    PlayButton().Click();
    Play(4);
    EXPECT_FALSE(event->IsDuringBoardProp());
    EXPECT_TRUE(IsOpen("Active_Bingo"));
    Play(2);
    EXPECT_EQ(TextOf("CardOf/Text"), "2/2");
    EXPECT_TRUE(IsOpen("Active_Bingo"));
    PlayButton().Click();
    Play(2);
    EXPECT_EQ(TipText("Title"), "DOUBLE BALLS");
}

TEST_F(BingoWindow, RollsTwoBallsAtATimeWhileTheyAreDouble) {
    NewBingoUserData data = Data();
    data.UnUsedPropCs = {60};
    event->ReplaceUserData(data);
    EXPECT_FALSE(event->IsDuringBoardProp());
    Come();
    EXPECT_TRUE(event->IsDuringBoardProp());
    PlayButton().Click();
    Play(2);
    EXPECT_EQ(Data().CollectedBingoes.size(), 3u);
    EXPECT_EQ(Data().DiceNum, 99u);
    EXPECT_TRUE(PlayButton().interactable);
}

TEST_F(BingoWindow, LeadsToTheStoreWithoutABall) {
    NewBingoUserData data = Data();
    data.DiceNum = 0;
    data.PropBValue = 1;
    event->ReplaceUserData(data);
    Come();
    PlayButton().Click(); // a super ball is as good
    Play(2);
    EXPECT_EQ(Data().CollectedBingoes.size(), 2u);
    EXPECT_TRUE(IsOpen("Active_Bingo"));
    PlayButton().Click();
    EXPECT_TRUE(IsOpen("Active_PropStore"));
}

TEST_F(BingoWindow, GoesWithItsEventAtAnyMomentOfARoll) {
    for (const double moment : {0.0, 0.3, 0.8, 1.1, 3.0}) {
        LeaveOneBall(0, 1);
        Come();
        PlayButton().Click();
        Play(moment);
        EXPECT_EQ(Data().Level, 1);
        EXPECT_TRUE(IsOpen("Active_Bingo"));
        TovrelEventManager::instance().Raise(UserDataLoadEvent());
        EXPECT_TRUE(IsOpen("")) << moment;
        Play(5);
        EXPECT_TRUE(IsOpen("")) << moment;
        Open();
    }
}

} // namespace
