/*
 * Plays the windows of a bingo week, above all its store of props and its daily mission, and
 * compares what they show with what the player gets. The constructor brings him to the lobby with
 * products, prices and an open event. Tests open a window through the controller, let half a
 * second pass, and read its texts before they touch anything. A purchase takes two steps: the
 * touch makes the payment provider ask, and Pay answers and reports the payment, so a test can let
 * something happen in between.
 */
#include "activities/bingo/NewBingoActivityController.h"
#include "activities/bingo/rules/NewBingoActivity.h"
#include "activities/rules/ActivityManager.h"
#include "assets/AssetManager.h"
#include "config/IAPCatalogConfig.h"
#include "engine/view/Text.h"
#include "events/AccountEvents.h"
#include "events/SceneEvents.h"
#include "framework/UIUtility.h"
#include "store/StoreController.h"
#include "store/rules/StoreManager.h"
#include "tests/WindowGame.h"
#include "tools/simulate/PlayerTrials.h"
#include "userdata/UserBasicData.h"
#include "userdata/UserDeviceLocalData.h"
#include "utility/StringUtility.h"

namespace {

constexpr std::int64_t kStart = 1'800'000'000, kDay = 86'400;

// A player in the lobby on the first day of a bingo week, without a ball.
struct PropsStore : WindowGame {
    PropsStore() {
        world.application.contentFolder = BUILD_FOLDER "/content";
        world.application.isOnline = true;
        AssetManager::Instance().OpenSources();
        PlayerTrials::Download("bingo1");
        UserBasicData::Instance().SetUserLevelData({20, 0}, /*save=*/true);
        UserDeviceLocalData::Instance().GuidedSystem = ~std::uint64_t{0}; // or guides lead to what is new
        StoreController::Instance().Init();
        std::vector<StoreProduct> products;
        for (const IAPCatalogData& row : IAPCatalogConfig::Instance().ListSheet())
            products.push_back({row.ID, StoreManager::GetPriceString(&row), row.ID});
        // The store learns its products and price texts from the catalog itself, so that offers
        // can show a price and be bought.
        StoreManager::Instance().OnInitialized(products);
        TovrelEventManager::instance().Raise(LoadSceneFinishedEvent{"StartLoading", "MainMapNew"});
        ActivityManager::Instance().Init();
        controller.Init();
        Open(kStart);
        WindowManager::Instance().ClearAllWindows(); // the guidance
        Play(0.5);
    }

    void Open(std::int64_t start) {
        ActivityData row;
        // The start serves as an ID, which differs from run to run. Even 16 days after kStart it
        // is 1'801'382'400 and still fits into an int.
        row.ID = static_cast<int>(start);
        row.Type = ActivityType::NewBingo;
        row.BundleName = "bingo1";
        row.StartDate = start;
        row.EndDate = start + 7 * kDay;
        ActivityManager::Instance().OpenActivity(row);
        event = ActivityManager::Opened<NewBingoActivity>();
    }
    void LoadOtherData() { // which closes all events
        TovrelEventManager::instance().Raise(UserDataLoadEvent());
        // Tests may not use the event from here on until Open has set it again.
        event = nullptr;
        Play(0.5);
    }
    // Of what is shown.
    static std::string TextOf(const std::string& path) {
        // A text that is missing or hidden reads as empty, so a comparison with "" means that it
        // isn't shown.
        const engine::Node* node = UIUtility::FindObj(path);
        return node && node->IsActive() ? node->Get<engine::Text>()->text : "";
    }
    static std::string Offer(const std::string& text) {
        return TextOf("Active_PropStore/Frame/Booster/" + text);
    }
    void CompleteMission() { // by drawing balls
        // Only the state of the mission ends this loop, so callers give the player 100 balls
        // first.
        while (event->UserData().MissionState == static_cast<int>(SprintState::Running))
            event->RollBalls();
    }
    void Pay() {
        // A copy, since the question is no longer open once it is answered, and its key and
        // product are needed after that.
        const PaymentProvider::Question question = *PaymentProvider::Instance().CurrentQuestion();
        PaymentProvider::Instance().Answer(/*isAccepted=*/true); // nobody is there to hear it
        PaymentProvider::Instance().onPaid.Raise(
            {question.Key, question.Product.storeSpecificId, question.Key});
        Play(0.5);
    }

    NewBingoActivityController& controller = NewBingoActivityController::Instance();
    engine::Ref<NewBingoActivity> event;
};

TEST_F(PropsStore, BringsWhatItShowsAndCostsMoreTheNextTime) {
    controller.TryPopPropStore(/*hasDice=*/true);
    Play(0.5);
    const std::string credits = Offer("Credits/Text"), dice = Offer("Dice/Text");
    // The first purchase is reduced. The regular price beside it has to be the one that the offer
    // asks afterwards.
    const std::string regular = Offer("Buy/First/Old");
    EXPECT_NE(regular, Offer("Buy/First/Price"));
    Press("Booster/Buy");
    Pay();
    EXPECT_EQ(StringUtility::FormatNumberStringWithComma(Gain()), credits);
    EXPECT_EQ(std::to_string(event->UserData().DiceNum), dice);
    EXPECT_EQ(TextOf("StoreTips/Success/Extras/Lines/Active_TipsGrid/Reward"), "+" + dice);
    EXPECT_EQ(Offer("Buy/Normal/Price"), regular);
    // The reduced price is hidden now, as it holds for one purchase only.
    EXPECT_EQ(Offer("Buy/First/Price"), "");
}

TEST_F(PropsStore, LeadsOnToWhereThePlayerWasGoing) {
    bool hasGoneOn = false;
    const auto open = [&] {
        controller.TryPopPropStore(/*hasDice=*/false, {.onTurnBack = [&] { hasGoneOn = true; }});
        Play(0.5);
    };
    open();
    // He leaves for the machines to win some, so the store closes without going on to the board.
    Press("NoDice/Spin");
    EXPECT_TRUE(IsOpen(""));
    EXPECT_FALSE(hasGoneOn);
    open();
    Press("SuperDice/Buy");
    Pay();
    StoreController::Instance().CloseBuyTips();
    EXPECT_EQ(TextOf("Active_PropStore/Frame/NoDice/Text"), "") << "he has some now";
    // This time he has bought what he lacked, so closing the store takes him on to where he was
    // going.
    PressBack();
    EXPECT_TRUE(hasGoneOn);
}

TEST_F(PropsStore, ThanksBeforeItTellsThatAPropBegins) {
    event->AddDice(1);
    controller.OpenBoard();
    controller.TryPopPropStore(/*hasDice=*/true);
    Play(0.5);
    Press("BoardProp/Buy");
    PaymentProvider& provider = PaymentProvider::Instance();
    // The purchase is only put off by this, and the payment that follows still has to count.
    provider.onDeferred.Raise(provider.CurrentQuestion()->Key); // somebody else has to approve
    Pay();
    // The prop has already been paid for, but its tip waits until the thanks are closed, or one
    // would cover the other.
    EXPECT_FALSE(IsOpen("Active_RewardTips"));
    StoreController::Instance().CloseBuyTips();
    Play(0.5);
    EXPECT_TRUE(IsOpen("Active_RewardTips"));
}

TEST_F(PropsStore, LosesNothingIfTheEventEndsWhileThePlayerPays) {
    controller.TryPopPropStore(/*hasDice=*/true);
    Play(0.5);
    const std::string credits = Offer("Credits/Text"), dice = Offer("Dice/Text");
    Press("Booster/Buy");
    // The question of the payment is open at this moment, so the money arrives when there is no
    // event to take the balls.
    LoadOtherData();
    EXPECT_FALSE(IsOpen("Active_PropStore"));
    Pay();
    EXPECT_EQ(StringUtility::FormatNumberStringWithComma(Gain()), credits);
    StoreController::Instance().CloseBuyTips(); // which thanks for the credits
    // The credits came at once. For the rest he is told that it waits until the event opens again.
    EXPECT_TRUE(UIUtility::FindObj("CommonTipsUI")->GetBelow<engine::Text>()->text.ends_with("opens again."));
    Press("CommonTipsUI/Confirm");
    // A run with another ID. It begins with the balls of the purchase and the booster, still
    // unused.
    Open(kStart + 16 * kDay);
    EXPECT_EQ(std::to_string(event->UserData().DiceNum), dice);
    EXPECT_EQ(event->UserData().UnUsedPropAs.size(), 1u);
}

TEST_F(PropsStore, ShowsWhatTheLastDayBringsFromItsFirstMoment) {
    // Stops an hour before the last of the seven days, so the window is opened while the usual
    // number still holds.
    Play(6 * kDay - 3600, 3600);
    controller.TryPopPropStore(/*hasDice=*/true);
    Play(0.5);
    const std::string dice = Offer("Dice/Text");
    EXPECT_EQ(Offer("LastDayDice/Text"), "");
    // The last day begins while the window is open, so it has to change by itself, without being
    // opened again.
    Play(3600, 60);
    EXPECT_EQ(Offer("LastDayDice/Old"), dice);
    EXPECT_EQ(Offer("LastDayDice/Text"), std::to_string(event->GetCurrentPropData(PropType::Booster)->dices));
}

TEST_F(PropsStore, FollowsTheBigOne) {
    Press("Top/Buy");
    Press("BigStore/Close");
    // Ends as well when no window is left, so that a store which doesn't come fails the test
    // instead of stopping it.
    while (!IsOpen("Active_PropStore") && !IsOpen(""))
        PressBack(); // offers come first
    EXPECT_TRUE(IsOpen("Active_PropStore"));
}

TEST_F(PropsStore, LetsWaitingWindowsFollowThePrizeOfTheMission) {
    event->AddDice(100);
    CompleteMission();
    controller.TryPopWindow(PropsActivityController::kMission, {.wait = true});
    // The mission is shown first and the store queues behind it. The prize opens a window of its
    // own, which must not cost the store its turn.
    controller.TryPopPropStore(/*hasDice=*/true, {.wait = true});
    Play(0.5);
    Press("Active_Mission/Frame/Go");
    Press("CommonRewardsTipsUI/Frame/Collect");
    EXPECT_TRUE(IsOpen("Active_PropStore"));
}

TEST_F(PropsStore, HasAMissionForEachDay) {
    const auto open = [&] {
        controller.TryPopWindow(PropsActivityController::kMission);
        Play(0.5);
        return TextOf("Active_Mission/Frame/Go/Label");
    };
    const auto isShown = [](const char* mark) {
        return UIUtility::FindObj(std::string("Active_Mission/Frame/Completed/") + mark)->IsActive();
    };
    event->AddDice(100);
    controller.OpenBoard();
    EXPECT_EQ(open(), "BINGO");
    // The window of the mission stays open meanwhile, so its button has to change from "BINGO" to
    // "COLLECT" on its own.
    CompleteMission();
    EXPECT_EQ(TextOf("Active_Mission/Frame/Go/Label"), "COLLECT");
    // The gain is noted just before the touch, so that credits from drawing the balls don't count
    // as prize.
    const std::uint64_t prize = event->GetTodayMissionCredits(), before = Gain();
    Press("Active_Mission/Frame/Go");
    EXPECT_EQ(Gain() - before, prize);
    Press("CommonRewardsTipsUI/Frame/Collect");
    EXPECT_TRUE(IsOpen("Active_Bingo")) << "the list had forced it shut";

    EXPECT_EQ(open(), "BINGO");
    EXPECT_TRUE(isShown("Next"));
    // A whole day in steps of a minute, with the window still open.
    Play(kDay, 60);
    EXPECT_FALSE(isShown("Next")) << "the next one has begun";
}

} // namespace
