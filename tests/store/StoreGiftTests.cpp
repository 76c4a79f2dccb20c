/*
 * Checks two gifts of the store: a daily bonus that grows while it is collected in a row, and a
 * book of stamps whose fourth stamp pays out. The rules are tested first, through their managers
 * with a simulated clock, and then through what the player sees. A BuySuccessEvent is what sets a
 * stamp; its seal is then shown as a tip, which has to take turns with other tips and with the
 * window that holds the book. The bonus depends on the server's time, so it gives nothing before
 * that has been asked for.
 */
#include "engine/view/Text.h"
#include "events/CreditsEvents.h"
#include "events/StoreEvents.h"
#include "framework/UIUtility.h"
#include "store/StoreController.h"
#include "store/StoreTips.h"
#include "store/gifts/StoreDailyBonusController.h"
#include "store/gifts/StoreStampController.h"
#include "store/rules/StoreDailyBonusManager.h"
#include "store/rules/StoreStampManager.h"
#include "tables/IAPCatalogData.h"
#include "tests/OnlineGame.h"
#include "tests/WindowGame.h"
#include "ui/windows/PopWindowManager.h"
#include "userdata/UserBasicData.h"

namespace {

constexpr double kHour = 3600;

// Just the ID is filled in, and the row lives no longer than this call. That is enough for
// handlers that do their work during Raise; one that kept the pointer would be left with a
// dangling one.
void Buy(const char* product) {
    IAPCatalogData row;
    row.ID = product;
    TovrelEventManager::instance().Raise(BuySuccessEvent{&row, nullptr});
}

TEST(StoreDailyBonus, ComesOnceADayFromEightOnAndGrowsDayByDay) {
    OnlineGame game; // begins at 08:00
    StoreDailyBonusManager& bonus = StoreDailyBonusManager::Instance();
    UserBasicData& player = UserBasicData::Instance();
    EXPECT_FALSE(bonus.GetReward()) << "the device's own clock doesn't count";
    game.AskTheServerForTheTime();
    const std::uint64_t first = bonus.CurrentReward(), before = player.Credits();
    EXPECT_TRUE(bonus.GetReward());
    EXPECT_EQ(player.Credits(), before + first);
    EXPECT_FALSE(bonus.GetReward());
    EXPECT_EQ(bonus.GetNextEffectDate(), 1'800'000'000 + 24 * kHour);

    // With the next step this straddles the boundary: 23.9 hours are too few, and 24.1 are enough.
    game.Play(23.9 * kHour, kHour / 10);
    EXPECT_FALSE(bonus.GetReward());
    game.Play(kHour / 5, kHour / 10);
    EXPECT_GT(bonus.CurrentReward(), first);
    // These are the second to the seventh day. Each round collects first and then lets 24 hours
    // pass, so the row never breaks and the loop ends on the eighth day, where the amounts start
    // again.
    for (int day = 1; day < 7; ++day) {
        EXPECT_TRUE(bonus.GetReward()) << day;
        game.Play(24 * kHour, kHour);
    }
    EXPECT_EQ(bonus.CurrentReward(), first) << "a new week";
    EXPECT_TRUE(bonus.GetReward());
    EXPECT_FALSE(bonus.IsBroken());
    // Two days without collecting break the row. Since the day before was the first of a new week,
    // the reward after the break is again the smallest one.
    game.Play(48 * kHour, kHour);
    EXPECT_TRUE(bonus.IsBroken());
    EXPECT_EQ(bonus.CurrentReward(), first);
}

TEST(StoreDailyBonus, BeginsAnewWhileThePlayerLooksOn) {
    OnlineGame game; // begins at 08:00
    engine::Node& panel = *UIUtility::CreateObj("Store/StoreDailyBonus");
    const auto textOf = [&](const char* node) { return panel.Find(node)->Get<engine::Text>()->text; };
    game.Play(1);
    EXPECT_TRUE(panel.Find("Offline")->IsActive());
    game.AskTheServerForTheTime();
    game.Play(1);
    EXPECT_EQ(textOf("Gift/Reward"), "20,000 Coins");
    EXPECT_TRUE(panel.Find("Gift/FirstDay")->IsActive());
    panel.Get<StoreDailyBonusController>()->Collect();
    game.Play(kHour, kHour / 60);
    EXPECT_FALSE(panel.Find("Gift")->IsActive());
    EXPECT_EQ(textOf("ColdDown/Time"), "22:59:59");

    // This completes the 24 hours since the reward was collected. The time beside "Day 2" is how
    // long the row can still be kept: once another 24 hours pass without collecting, the reward
    // falls from 25,000 back to 20,000.
    game.Play(23 * kHour, kHour / 60);
    EXPECT_EQ(textOf("Gift/Reward"), "25,000 Coins");
    EXPECT_EQ(textOf("Gift/InARow/Day"), "Day 2");
    EXPECT_EQ(textOf("Gift/InARow/Time"), "23:59:59");
    game.Play(24 * kHour, kHour / 60);
    EXPECT_EQ(textOf("Gift/Reward"), "20,000 Coins");
    EXPECT_FALSE(panel.Find("Gift/InARow")->IsActive());
}

TEST(StoreStamps, TheFourthPaysWhatTheyAreWorthOnAverage) {
    OnlineGame game;
    // The table is in place before Init, so the sums below rest on these four rewards and not on
    // those of the game.
    game.files["Excels/Game/GameSetting_StoreStampProduct.tsv"] =
        "ProductId\tRewards\n1\t100\n2\t200\n3\t300\n4\t1000\n";
    StoreStampManager& stamps = StoreStampManager::Instance();
    stamps.Init();
    std::string seals;
    engine::Object listener;
    stamps.onStoreStampCountChangeEvent.Add(&listener, [&](int count, std::uint64_t reward) {
        seals += std::to_string(count) + ":" + std::to_string(reward) + " ";
    });
    UserBasicData& player = UserBasicData::Instance();
    *player.StoreStampRewards = {{5, 9000}}; // of an older version
    const std::uint64_t before = player.Credits();
    for (const char* product : {"1", "2", "99", "3"})
        Buy(product);
    // A stamp keeps the worth it had when it was bought. The first three stay at 100, 200 and 300,
    // while the fourth is worth 2 × 1000, so the book pays (600 + 2000) / 4 = 650.
    player.SetUserLevelData({3, 0}, /*save=*/false); // from here on packages hold twice as much
    for (const char* product : {"4", "2"})
        Buy(product);
    // The second number is the average so far: (100 + 200) / 2 = 150, then 600 / 3 = 200. Product
    // 99 is not in the table and sets no stamp. The last purchase opens a new book with 2 × 200 =
    // 400, and the old entry of 9000 shows up nowhere.
    EXPECT_EQ(seals, "1:100 2:150 3:200 4:650 1:400 ");
    EXPECT_EQ(player.Credits(), before + 650);
    EXPECT_EQ(stamps.GetStampCount(), 1);
}

using StampSeals = WindowGame;

TEST_F(StampSeals, ComeOneAfterTheOther) {
    const PopWindowManager& windows = *PopWindowManager::Instance();
    StoreStampController& stamps = StoreStampController::Instance();
    stamps.Init();
    Buy("1");
    Play(1);
    EXPECT_TRUE(windows.IsTipShown());
    // Another tip now holds the place, so the second stamp is earned but the book keeps showing 1
    // until that tip is closed.
    StoreController::Instance().TryShowBuyTips(StoreTipType::Waiting);
    Buy("1"); // an earlier payment has come through
    Play(3);
    EXPECT_EQ(stamps.GetBook().stampCount, 1) << "the second seal waits";
    StoreController::Instance().CloseBuyTips();
    Play(1);
    EXPECT_TRUE(windows.IsTipShown());
    EXPECT_EQ(stamps.GetBook().stampCount, 2);
    Play(3);
    EXPECT_FALSE(windows.IsTipShown());
}

TEST_F(StampSeals, LetTheCreditsOfAFullBookCountAlsoAfterTheBackKey) {
    StoreStampController::Instance().Init();
    *UserBasicData::Instance().StoreStampRewards = {{0, 100}, {1, 100}};
    Heard<CollectingCoinsEffectEvent> counts;
    // Two stamps are already in the book. The first purchase sets the third, which pays nothing,
    // and the second fills the book. Its credits must start to count once, even though the back
    // key cuts the seal short.
    for (const std::size_t expected : {0u, 1u}) {
        Buy("1");
        Play(1);
        PressBack();
        EXPECT_FALSE(PopWindowManager::Instance()->IsTipShown());
        EXPECT_EQ(counts.events.size(), expected);
    }
}

TEST_F(StampSeals, WaitUntilTheWindowWithTheBookHasShownWhatWasBought) {
    StoreStampController& stamps = StoreStampController::Instance();
    stamps.Init();
    // As long as the window with the book is open, the seal is held back, and time alone doesn't
    // release it. LetSealsCome has to be called.
    PopWindowManager::Instance()->TryPopTipWindow("StoreStamp/StoreStampBook")->SetActive(true);
    Buy("1");
    Play(1);
    EXPECT_EQ(stamps.GetBook().stampCount, 0);
    stamps.LetSealsCome();
    Play(1);
    EXPECT_EQ(stamps.GetBook().stampCount, 1);
}

} // namespace
