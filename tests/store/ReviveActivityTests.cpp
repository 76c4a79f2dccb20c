/*
 * Checks the offer to buy lost credits back: when a loss calls for it, how much it returns and how
 * long its window stays. The manager watches the balance, so the tests mostly set credits and let
 * time pass; a loaded scene begins a new visit with a new chance. The fixture gathers the offers
 * as they are raised, while the later tests look for the window itself. A purchase carries the
 * promised sum in its tokens, and Grant pays by it.
 */
#include "config/IAPCatalogConfig.h"
#include "core/spin/PlayedMachine.h"
#include "events/SceneEvents.h"
#include "framework/TovrelEventManager.h"
#include "store/offers/ReviveActivityView.h"
#include "store/rules/StoreManager.h"
#include "tests/TestContent.h"
#include "tests/WindowGame.h"
#include "tests/machine/TestMachine.h"
#include "userdata/CreditsManager.h"
#include "userdata/IAPData.h"
#include "userdata/UserBasicData.h"

#include <gtest/gtest.h>

namespace {

struct ReviveActivity : testing::Test, TestGame {
    ReviveActivity() {
        world.content.SetReader(
            engine::Content::From(engine::Bundle::Open(BUILD_FOLDER "/content/resources.bundle")));
        ReviveActivityManager& manager = ReviveActivityManager::Instance();
        manager.Init();
        manager.OnTargetAchieveCall.Add(
            &manager, [this](const ReviveOffer& offer) { offers.push_back(offer); });
    }

    void Enter() { TovrelEventManager::instance().Raise(LoadSceneFinishedEvent{"MainMapNew", "Game"}); }
    static void Have(std::uint64_t credits) { CreditsManager::Instance().SetCredits(credits); }

    std::vector<ReviveOffer> offers;
};

TEST_F(ReviveActivity, OffersALossOnceInEachVisitToAMachine) {
    Have(20'000'000);
    Play(90, 1);
    // The balance has to fall below a quarter: of 20000000 that is 5000000, so the exact quarter
    // brings nothing and one credit less does.
    Have(5'000'000); // a quarter
    EXPECT_TRUE(offers.empty());
    Have(4'999'999);
    ASSERT_EQ(offers.size(), 1);
    EXPECT_EQ(offers[0].ProductId, "29");
    EXPECT_EQ(offers[0].Credits, 4'999'999);
    EXPECT_EQ(offers[0].LastCredits, 20'000'000);
    EXPECT_EQ(offers[0].Seconds, 90);

    Have(40'000'000);
    Have(1'000);
    EXPECT_EQ(offers.size(), 1);
    Enter();
    Have(40'000'000);
    PlayedMachine::Instance().Mode = SpinMode::Auto;
    // In auto mode a fall below a third is enough: 40000000 / 3 is just above 13333332, while a
    // quarter would be 10000000.
    Have(13'333'332); // a third
    EXPECT_EQ(offers.size(), 2);
}

TEST_F(ReviveActivity, TellsWhenTheCreditsWereThereAlsoIfTheClockWasFast) {
    Have(20'000'000);
    world.clock.SetUtc(world.clock.Utc() - 600'000);
    Play(60, 1);
    Have(1'000);
    ASSERT_EQ(offers.size(), 1);
    EXPECT_NEAR(static_cast<double>(offers[0].Seconds), 60, 1);
}

TEST_F(ReviveActivity, LeavesSmallAndSlowLossesAlone) {
    Have(4'000'000);
    Have(1'000);
    EXPECT_TRUE(offers.empty()) << "the store sells more than that for the same price";
    Have(20'000'000);
    Play(1'900, 1); // what the player had half an hour ago is forgotten
    Have(8'000'000);
    // This wait too is longer than the half hour that is remembered. Measured against 20000000, a
    // fall to 3000000 would bring an offer, but against 8000000 it stays above the quarter of
    // 2000000.
    Play(1'900, 1);
    Have(3'000'000);
    EXPECT_TRUE(offers.empty());

    UserBasicData::Instance().SetUserLevelData({20, 0}, /*save=*/false); // whose packages are larger
    Have(100'000'000);
    Have(1'000);
    EXPECT_TRUE(offers.empty());
    Have(200'000'000);
    Have(1'000);
    ASSERT_EQ(offers.size(), 1);
    EXPECT_EQ(offers[0].ProductId, "28");
}

TEST_F(ReviveActivity, GivesBackNoMoreThanItHasOffered) {
    Have(50'000'000);
    Have(1'000'000);
    ASSERT_EQ(offers.size(), 1);
    const IAPCatalogData& product = *IAPCatalogConfig::Instance().FindIAPItemByID(offers[0].ProductId);
    // The loss was 49000000, yet the two fields differ by the sum that is promised and not by the
    // whole loss.
    EXPECT_EQ(offers[0].LastCredits - offers[0].Credits, 16'000'000);

    IAPData purchase;
    purchase.tokens["ReviveCredits"] = "16000000";
    EXPECT_EQ(ReviveActivityManager::Instance().Grant(product, purchase).Credits, 16'000'000);
    EXPECT_EQ(CreditsManager::Instance().Credits(), 17'000'000);
    EXPECT_EQ(ReviveActivityManager::Instance().Grant(product, {}).Credits, 9'600'000)
        << "what the store sells for the price";
}

// The bet that was the last straw may be the one that wins all back.
TEST_F(TestMachine, OffersToReviveAPlayerOnlyWhenTheRoundIsOver) {
    world.content.SetReader(ReadMachine("M1"));
    BringPopViews(world);
    ReviveActivityView::Init();
    CreditsManager& credits = CreditsManager::Instance();
    for (const bool isWonBack : {false, true}) {
        SCOPED_TRACE(isWonBack);
        credits.SetCredits(50'000'000);
        Enter("M1");
        // One credit above the quarter of 50000000, so the loss becomes large enough with the bet
        // of the round and not before it.
        credits.SetCredits(12'500'001);
        machine.SpinButtonDown();
        if (isWonBack)
            credits.AddCredits(45'000'000, CreditsChangeSource::Win, /*save=*/false);
        // The window is looked for in each frame, since one that came up during the round and went
        // again would be missed at its end.
        while (machine.State != MachineState::Idle) {
            EXPECT_FALSE(world.status.Is("window", "RevivePopWindow"));
            world.Frame(1 / 60.0);
        }
        Play(0.5);
        EXPECT_EQ(world.status.Is("window", "RevivePopWindow"), !isWonBack);
        WindowManager::Instance().ClearAllWindows();
    }
}

using ReviveWindow = WindowGame;

TEST_F(ReviveWindow, GoesForGoodOnlyWhenThePlayerIsSureOrHasHisCreditsBack) {
    ReviveActivityView::Init();
    const auto lose = [this](std::uint64_t credits) {
        TovrelEventManager::instance().Raise(LoadSceneFinishedEvent{"MainMapNew", "Game"});
        CreditsManager::Instance().SetCredits(credits);
        CreditsManager::Instance().CleanCredits();
        Play(0.5);
        return IsOpen("RevivePopWindow");
    };
    ASSERT_TRUE(lose(5'000'000));
    PressBack();
    Press("Continue");
    EXPECT_TRUE(IsOpen("RevivePopWindow"));
    Press("RevivePopWindow/Frame/Close");
    PressBack();
    EXPECT_FALSE(IsOpen("RevivePopWindow"));

    // This purchase has no ReviveCredits token, so it is not tied to the offer on the screen. The
    // credits are granted before the event tells of it.
    const auto payForAnEarlierLoss = [] {
        IAPData late;
        late.LocalItemId = "28";
        ReviveActivityManager::Instance().Grant(*IAPCatalogConfig::Instance().FindIAPItemByID("28"), late);
        StoreManager::Instance().OnPurchaseGrantedEvent.Raise(late);
    };
    ASSERT_TRUE(lose(50'000'000));
    payForAnEarlierLoss();
    EXPECT_FALSE(IsOpen("RevivePopWindow"));

    // Another window is in front now, so the next offer queues behind it. The payment has to take
    // that offer out of the queue, or it would open after PressBack.
    Press("Top/Buy");
    EXPECT_FALSE(lose(500'000'000)) << "it waits for its turn";
    payForAnEarlierLoss();
    PressBack();
    EXPECT_FALSE(IsOpen("RevivePopWindow"));
}

} // namespace
