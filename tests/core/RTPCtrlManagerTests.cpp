/*
 * Checks how the return a player has had so far steers the lucky mode of the next spin. A test
 * enters a machine, puts chosen numbers into the cells of a bet, spins with a given win and
 * compares mode and counters. Pool(bet)[id] is a cell with bet, win, number of spins and previous
 * return, in that order. The counters carry over from step to step, so the order within a test
 * decides its numbers.
 */
#include "events/CreditsEvents.h"
#include "events/MachineEvents.h"
#include "tables/IAPCatalogData.h"
#include "tests/core/TestPlayer.h"

#include <gtest/gtest.h>

#include <limits>

using enum CoreLuckyMode;

namespace {

struct RTPControl : testing::Test, TestPlayer {
    RTPCtrlManager& Control() { return RTPCtrlManager::Instance(); }
};

TEST_F(RTPControl, FollowsWhatEachBetHasReturned) {
    Enter();
    for (int spin = 0; spin < 3; ++spin)
        EXPECT_EQ(Spin(100), Normal) << "too few spins";
    // A fresh cell starts at 1000 bet and 900 won, so three losing spins of 100 make 1300.
    EXPECT_EQ(Pool(100)[1], (RTPData{1300, 900, 3, 0.9f}));
    // The mode is chosen before the win counts, so the 5000 show in the next call: 5900 won on
    // 1400 bet.
    EXPECT_EQ(Spin(100, 5000), Normal);
    EXPECT_EQ(Spin(100), Unlucky);
    EXPECT_EQ(Spin(200), Normal) << "each bet counts for itself";

    Pool(100)[1].Win = 100;
    EXPECT_EQ(Spin(100), LongLucky) << "the default of the next cell";
    EXPECT_EQ(Spin(100), LongLucky);
    EXPECT_EQ(Spin(100, 9000), Lucky_NormalWithSlightlyHigherBigWins);
    EXPECT_TRUE(Pool(100).contains(2));
    EXPECT_EQ(Spin(100), Unlucky);
    EXPECT_FALSE(Pool(100).contains(2)) << "the walk has left the cell";
}

TEST_F(RTPControl, GivesBackLongLuck) {
    Enter();
    User().LuckyCount = 999;
    EXPECT_EQ(Spin(100), Normal);
    User().LuckyCount = 1000;
    EXPECT_EQ(Spin(100, 300), LongLucky) << "ten bets are enough";
    EXPECT_EQ(User().LuckyCount, 700);
    EXPECT_EQ(Pool(100)[10].Win, 1300u);
    EXPECT_EQ(Pool(100)[1].Win, 900u) << "of the other tree";
    User().LuckyCount = 1000;
    // The win is larger than the 1000 left, and the count stops at 0 instead of turning negative.
    Spin(100, 5000);
    EXPECT_EQ(User().LuckyCount, 0);

    Control().AddLucky(std::numeric_limits<std::int64_t>::max(), false);
    Control().AddLucky(1, false);
    EXPECT_EQ(User().LuckyCount, std::numeric_limits<std::int64_t>::max());
    IAPCatalogData item;
    item.CreditsAddLongLucky = 3;
    EXPECT_EQ(Control().CaculateLongLuckyByReward(1000, item), 3000);
    // Three times 2^63 doesn't fit, so the result is clamped.
    EXPECT_EQ(
        Control().CaculateLongLuckyByReward(std::uint64_t{1} << 63, item),
        std::numeric_limits<std::int64_t>::max());
    item.LuckyTopLimit = 2000;
    EXPECT_EQ(Control().CaculateLongLuckyByReward(1000, item), 2000);
}

TEST_F(RTPControl, BeginsAnewAtTheIdealReturn) {
    Enter();
    struct Listener : engine::Object {
        void Listen(const RealRTPCalculateLuckyModeEvent&) {
            isBack.push_back(RTPCtrlManager::Instance().IsRTPBackToIdeal(100));
        }
        std::vector<bool> isBack;
    } listener;
    TovrelEventManager::instance().AddListener(&listener, &Listener::Listen);
    Pool(100)[1] = {1000, 1100, 5, 1.2f};
    // The return is taken before the bet of the spin is added: 1100/1000, then 1100/1100, then
    // 1100/1200.
    Spin(100); // 1.1
    EXPECT_EQ(Pool(100)[1].PreRTP, 1.1f);
    Spin(100); // 1
    Spin(100); // 0.92
    // The cell went back to 1000 and 900 before the third bet was added.
    EXPECT_EQ(Pool(100)[1], (RTPData{1100, 900, 1, 0.9f})) << "with the bet that follows";
    EXPECT_EQ(listener.isBack, (std::vector{false, false, true}));
    Pool(100)[1] = {1000, 980, 5, 0.95f};
    Spin(100);
    EXPECT_EQ(Pool(100)[1].SpinTimes, 6) << "it was there before";
}

TEST_F(RTPControl, ForgivesPlayersWithFewCredits) {
    Enter();
    Spin(100);
    Pool(100)[1] = {199, 101, 3, 0.9f};
    Pool(200)[1] = {1000, 5000, 30, 5};
    CreditsManager::Instance().SetCredits(30'000);
    // Leaves 19,999 credits. The cell of bet 200 is halved to 500, 2500 and 15 spins, while its
    // previous return stays.
    CreditsManager::Instance().SubtractCredits(10'001, CreditsChangeSource::Cost);
    EXPECT_EQ(Pool(100)[1], (RTPData{50, 50, 1, 0.9f}));
    EXPECT_EQ(Pool(200)[1], (RTPData{500, 2500, 15, 5}));
    Pool(200)[1] = {1000, 500, 30, 5};
    CreditsManager::Instance().SetCredits(30'000);
    CreditsManager::Instance().SubtractCredits(10'001, CreditsChangeSource::Cost);
    EXPECT_EQ(Pool(200)[1].Bet, 1000u) << "has won less than the ideal";
}

TEST_F(RTPControl, ForgivesPlayersWhoPay) {
    Enter();
    // Captures nothing, so Pool must stay callable without an object. The excess is the win less
    // 0.92 of the bet: 1920 - 920 = 1000.
    const auto owe = [] {
        Pool(100)[1] = {1000, 1920, 30, 2}; // 1000 too much
        Pool(200)[1] = {1000, 920, 30, 1};
        Pool(300)[1] = {1000, 2920, 30, 3}; // 2000 too much
    };
    owe();
    EXPECT_EQ(Control().CalculateZ(100), -1000);
    EXPECT_EQ(Control().CalculateZ(0), -3000);
    IAPCatalogData item;
    item.ClearRtpCount = 1500;
    Control().PaySuccess(item);
    for (const std::uint64_t bet : {100, 200, 300})
        EXPECT_EQ(Pool(bet)[1], (RTPData{1000, 900, 0, 0.9f}));

    User().RecordPayAmount(5, false);
    owe();
    // After a recorded payment the 1500 are a budget: 1000 clear the first bet, the second owes
    // nothing, and the other 500 are added to the bet of the third.
    Control().PaySuccess(item);
    EXPECT_EQ(Pool(100)[1].Win, 900u);
    EXPECT_EQ(Pool(200)[1].SpinTimes, 30);
    EXPECT_EQ(Pool(300)[1], (RTPData{1500, 2920, 30, 3})) << "what the first bet has left";
    item.ClearRtpCount = -1;
    Control().PaySuccess(item);
    EXPECT_EQ(Pool(300)[1].Win, 900u) << "all, however often the player pays";
}

TEST_F(RTPControl, HelpsPoorPlayersAFewTimes) {
    Write(
        "Lucky",
        "key val\nRootRTPPoolId " + Hidden(1) + "\nLuckyRootRTPPoolId " + Hidden(10) +
            "\nWelfareClearCount 2\nWelfareClearLevelLimit 10\nWelfareClearCreditsLimit 5000\n"
            "WelfareClearLastPercent 50\nWelfareClearBets 100,200\n");
    Enter();
    // Spins with bet 100 but reads the cell of bet 200, so the spin itself doesn't add to the
    // number returned.
    const auto spinsThatCount = [&](float level, std::uint64_t credits) {
        User().SetUserLevelData({level, 0}, false);
        CreditsManager::Instance().SetCredits(credits);
        Pool(200)[1] = {1000, 900, 100, 1};
        Spin(100);
        return Pool(200)[1].SpinTimes;
    };
    EXPECT_EQ(spinsThatCount(10, 5001), 100);
    EXPECT_EQ(spinsThatCount(9, 5000), 100);
    EXPECT_EQ(spinsThatCount(10, 5000), 50);
    EXPECT_EQ(spinsThatCount(10, 5000), 50);
    EXPECT_EQ(spinsThatCount(10, 5000), 100);
    EXPECT_EQ(User().WelfareClearCount, 2);
}

TEST_F(RTPControl, TakesOverWhatOlderVersionsCounted) {
    // Has to be set before Enter, which adds the old counts to the starting values: 1000 + 4000
    // and 900 + 3000.
    User().NormalBets = {{100, 4000}};
    User().NormalWins = {{100, 3000}};
    User().NormalSpinTimes = {{100, 40}, {200, 2}};
    Enter();
    EXPECT_EQ(Pool(100)[1], (RTPData{5000, 3900, 40, 0.9f}));
    EXPECT_EQ(Pool(200)[1], (RTPData{1000, 900, 2, 0.9f}));
    EXPECT_TRUE(User().NormalSpinTimes->empty());
}

TEST_F(RTPControl, KnowsNothingOfSpinsWithoutAPlayer) {
    Enter();
    Control().ExitMachine();
    Control().FixMode(LongLucky);
    EXPECT_EQ(Spin(100, 5000), LongLucky);
    EXPECT_TRUE(User().RTPPool->empty());
}

} // namespace
