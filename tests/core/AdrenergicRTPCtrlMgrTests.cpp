/*
 * Checks how a strategy leads a player through waves of spins, each with a number of spins and a
 * target for the credits in percent of those at the start. A purchase or enough spins start a
 * strategy, and Spin() returns the lucky mode it was played with. A wave ends with its spins or
 * when its target is reached; after the last one the RTP pools decide again. Each spin changes the
 * credits that the next is judged by, so the order of the spins matters.
 */
#include "tests/core/TestPlayer.h"

#include <gtest/gtest.h>

#include <set>

using enum CoreLuckyMode;

namespace {

struct Trends : testing::Test, TestPlayer {
    Trends() {
        Open("PostPayStrategyOpen true\nPostPayStrategySampleRatio 100\nFirstPayLuckyPlusRatio1 1.5\n");
    }

    void Open(const std::string& settings) {
        Write("AdrenergicSetting", "key val\nSystemOpen true\n" + settings);
    }
    // Each wave has the same least and most.
    void WriteWaves(const std::string& rows) {
        Write(
            "AdrenergicTrends",
            "Id AdrenergicStrategyCategory WaveId SpinCountWindow CredtisRatioWindow AdrenergicTrendSlope RTPTrend "
            "CoreLuckyMode\n" +
                rows);
    }
    // As the store does.
    void Pay(float price, std::int64_t credits, std::int64_t lucky) {
        // TriggerPostPayStrategy() gets just the lucky amount, so price and credits have to be set
        // before it. The percentages are measured against these credits.
        Mgr().LastPayMount = price;
        Mgr().LastPayCredit = credits;
        RTPCtrlManager::Instance().AddLucky(lucky, true);
        Mgr().TriggerPostPayStrategy(lucky);
    }
    static AdrenergicRTPCtrlMgr& Mgr() { return AdrenergicRTPCtrlMgr::Instance(); }
};

TEST_F(Trends, LeadThroughTheirWavesAfterAPurchase) {
    WriteWaves("1 PostPay 1 10,10 130,130 Normal Long Unlucky\n"
               "1 PostPay 2 2,2 90,90 Faster Short Count\n"
               "1 PostPay 3 5,5 80,80 Quick Count Count\n");
    Enter();
    // 1000 lucky * 1.5 from the settings = 1500. The purchase also raises the last target from the
    // 80 percent of the sheet to 100.45, which decides below when the third wave ends.
    Pay(40, 100'000, 1000);
    EXPECT_EQ(User().LuckyCount, 1500) << "the first purchase brings more";
    EXPECT_FLOAT_EQ(Mgr().GetCurData().trendTargets.back().creditsRatio, 100.45f);
    EXPECT_EQ(Mgr().SampleId(), 100);

    // 100,000 - 1000 + 31,000 = 130,000 credits, so the first wave is over after one of its ten
    // spins.
    EXPECT_EQ(Spin(1000, 31'000), Unlucky) << "the wave's own mode";
    EXPECT_EQ(Mgr().GetCurWave(), 1);
    EXPECT_EQ(Spin(1000), Unlucky_NormalWithoutWins) << "130 percent are reached";
    EXPECT_EQ(Spin(1000), Unlucky_NormalWithoutWins);
    EXPECT_EQ(Spin(1000), Unlucky_NormalWithoutBigWins)
        << "two spins are over; from 128 percent it leads down";
    EXPECT_EQ(Mgr().GetCurWave(), 3);
    EXPECT_TRUE(User().RTPPool->empty()) << "the pools have counted nothing";
    // 127,000 - 26,000 = 101,000 credits are still above 100.45 percent, so the wave goes on. The
    // next spin leads to 100,000 and ends it after three of its five spins.
    EXPECT_EQ(Spin(26'000), Unlucky_NormalWithoutBigWins);
    EXPECT_EQ(Spin(1000), Unlucky_NormalWithoutBigWins) << "101 percent";
    EXPECT_EQ(Spin(1000), Normal) << "the pools again";
    EXPECT_EQ(Mgr().GetCurWave(), 0);
    EXPECT_EQ(Pool(1000)[1].SpinTimes, 1);
}

TEST_F(Trends, ChooseHowLuckySpinsAre) {
    // Slope, trend and target choose the mode together: Quick Long brings much higher big wins at
    // 170 percent but slightly higher ones at 169. The sets are compared whole, so where two modes
    // are listed both have to turn up within the 50 spins.
    const std::pair<const char*, std::set<CoreLuckyMode>> cases[] = {
        {"200,200 Faster Long", {Lucky_NormalWithMuchHigherBigWins}},
        {"170,170 Quick Long", {Lucky_NormalWithMuchHigherBigWins}},
        {"169,169 Quick Long", {Lucky_NormalWithSlightlyHigherBigWins}},
        {"150,150 Normal Long", {LongLucky, Lucky_NormalWithSlightlyHigherBigWins}},
        {"50,50 Faster Short", {Unlucky_NormalWithoutWins}},
        {"50,50 Quick Short", {Unlucky_NormalWithoutBigWins}},
        {"50,50 Normal Short", {Normal, Unlucky_NormalWithoutBigWins}},
        {"50,50 Faster Fluctuation", {Normal}}};
    std::string waves;
    for (const auto& [wave, modes] : cases)
        waves += "1 PostPay 1 50,50 " + std::string(wave) + " Count\n";
    WriteWaves(waves + "1 PostPay 1 1,1 100,100 Normal Long Count\n"); // a purchase raises the last target
    Enter();
    // Bets of 1 against a million credits keep the ratio close to 100 percent even after 400
    // spins. No target is reached, and each wave lasts its full 50 spins.
    Pay(5, 1'000'000, 0);
    for (const auto& [wave, expected] : cases) {
        std::set<CoreLuckyMode> modes;
        for (int spin = 0; spin < 50; ++spin)
            modes.insert(Spin(1));
        EXPECT_EQ(modes, expected) << wave;
    }
}

TEST_F(Trends, AreForSomePlayersAndPrices) {
    WriteWaves("3 PostPay 1 9,9 200,200 Faster Long Count\n4 PayForGod 1 9,9 200,200 Faster Long Count\n");
    Open("PostPayStrategyOpen true\nPostPayStrategySampleRatio 35\n");
    Enter();
    // A price of 40 still leads to PostPay and 40.01 to PayForGod. The UDIDs that end in 34 and 35
    // lie on the two sides of the sample ratio, and an empty one is in the sample. A purchase
    // without credits gives strategy 0 even to a sampled player.
    struct {
        const char* player;
        float price;
        std::int64_t credits;
        int strategy, sampleId;
        const char* record;
    } const cases[] = {
        {"", 40, 1000, 3, 100, "PostPaySampleHit"},
        {"1234", 40.01f, 1000, 4, 100, "PostPaySampleHit"},
        {"1234", 5, 0, 0, 200, "PostPaySampleHitError"},
        {"1235", 5, 1000, -1, 200, "PostPaySampleMiss"},
    };
    struct Analytics : engine::Object {
        void Record(const std::string& text) { last = text; }
        std::string last;
    } analytics;
    Mgr().AdrenergicRecord.Add(&analytics, &Analytics::Record);
    for (const auto& c : cases) {
        User().UDID = c.player;
        Pay(c.price, c.credits, 0);
        EXPECT_EQ(Mgr().CurStrategyId(), c.strategy) << c.player << " " << c.price;
        EXPECT_EQ(Mgr().SampleId(), c.sampleId);
        EXPECT_EQ(analytics.last, c.record);
    }
}

TEST_F(Trends, LeadRichPlayersAfterManySpins) {
    WriteWaves(
        "5 NoPayToDie 1 9,9 50,50 Faster Short Count\n6 TikTokRegular 1 2,2 50,50 Faster Short Count\n");
    Open(
        "NoPayToDieStrategyOpen true\nNoPayToDieStrategySampleRatio 100\nNoPayToDieTotalSpinCountOpenThreshhold 3\n"
        "NoPayToDieCreditsOpenThreshhold 900000\nTikTokRegularStrategyOpen true\n"
        "TikTokRegularStrategySampleRatio 100\nTikTokRegularSpinCountThreshhold 3\n"
        "TikTokRegularCreditsThreshhold 900000\n");
    Enter();
    for (int spin = 0; spin < 3; ++spin)
        Spin(1000);
    EXPECT_EQ(Mgr().CurStrategyId(), 0);
    Spin(1000, 3'000'000'000);
    EXPECT_EQ(Mgr().CurStrategyId(), 6) << "the one for all players comes first";
    EXPECT_EQ(Spin(1000), Unlucky_NormalWithoutWins);
    const std::uint64_t counted = Pool(1000)[1].Win;
    Spin(1000);
    EXPECT_EQ(Mgr().CurStrategyId(), 0) << "over, and no other while its wins are not charged";
    Spin(1000, 1);
    // The great win was kept out of the pool while the strategy ran. It is charged with this spin,
    // less 0.92 * 2 * 1000 = 1840, together with the 1 won here.
    EXPECT_EQ(Pool(1000)[1].Win, counted + 1 + 3'000'000'000 - 1840)
        << "92 percent of two bets are not charged";
    EXPECT_EQ(Mgr().TakeFutureWin(), 0u);

    (*User().AdrenergicSaves)["tiktokregular_startspincount"] = 100;
    *User().TotalPayAmount = 1;
    // The start count of 100 keeps strategy 6 from coming first, so that the amount paid alone
    // decides about strategy 5.
    Spin(1000);
    EXPECT_EQ(Mgr().CurStrategyId(), 0);
    *User().TotalPayAmount = 0;
    Spin(1000);
    EXPECT_EQ(Mgr().CurStrategyId(), 5) << "only for those who have never paid";
    EXPECT_EQ(Mgr().SampleId(), 11);
}

TEST_F(Trends, GoOnAfterARestart) {
    // Least and most differ here, so the targets are drawn, and a second draw after the restart
    // would most likely show as other values.
    WriteWaves("1 PostPay 1 2,2 200,200 Faster Long Count\n1 PostPay 2 10,90 150,190 Faster Long Count\n"
               "1 PostPay 3 10,90 200,300 Faster Long Count\n");
    Enter();
    Pay(5, 100'000, 0);
    for (int spin = 0; spin < 5; ++spin)
        Spin(1000, 500);
    // A copy, so that the comparison does not depend on the manager that is destroyed next.
    const AdrenergicData before = Mgr().GetCurData();
    Mgr().Destroy();
    const AdrenergicData& after = Mgr().GetCurData();
    EXPECT_EQ(after.nxtWaves, 2);
    EXPECT_EQ(after.spinTimesInCurTrend, before.spinTimesInCurTrend);
    // Five spins that lose 500 each leave 97,500 of 100,000 credits, and 97.5 percent are rounded
    // to 98.
    EXPECT_EQ(after.GetCurCreditRatio(), 98);
    EXPECT_EQ(after.CurTarget().spinTimes, before.CurTarget().spinTimes);
    EXPECT_EQ(after.CurTarget().creditsRatio, before.CurTarget().creditsRatio);
    EXPECT_EQ(after.trendTargets.back().creditsRatio, before.trendTargets.back().creditsRatio);
    EXPECT_EQ(after.trendTargets.back().spinTimes, before.trendTargets.back().spinTimes)
        << "nobody gets a better wave by starting anew";
    EXPECT_EQ(Spin(1000), Lucky_NormalWithMuchHigherBigWins);

    // A save that lacks this value is dropped as a whole instead of being loaded in part.
    User().AdrenergicRunningSaves->erase("initialCredits");
    Mgr().Load();
    EXPECT_EQ(Mgr().GetCurWave(), 0);
    EXPECT_TRUE(User().AdrenergicRunningSaves->empty());
}

TEST_F(Trends, LeaveMachinesAloneThatHaveNoTablesForThem) {
    WriteWaves("1 PostPay 1 9,9 200,200 Faster Long Count\n");
    Enter("M21");
    Pay(5, 100'000, 0);
    EXPECT_EQ(Spin(1000), Normal);
    EXPECT_EQ(Pool(1000)[1].SpinTimes, 1);
    // The strategy is not lost on such a machine: its first wave stays current, but it has taken
    // no bet, and the pools count the spin.
    EXPECT_EQ(Mgr().GetCurData().bet, 0);
    EXPECT_EQ(Mgr().GetCurWave(), 1);
}

} // namespace
