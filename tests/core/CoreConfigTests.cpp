/*
 * Checks how the text of settings sheets becomes typed config values, from defaults and win tiers
 * to RTP pools, trends, bonus game lists and wheel slots. Tests of the shared settings put their
 * sheets into the workbook's files first and read through CoreConfig or PuzzleUtility afterwards,
 * so the order of writing and reading matters. The bonus game and wheel tests pass a sheet
 * straight to the config's constructor instead. Values that a sheet holds in encrypted form are
 * encrypted here before they are written.
 */
#include "core/spin/CoreConfig.h"

#include "core/spin/CoreUtility.h"
#include "core/spin/SmallGameConfigs.h"
#include "core/spin/WheelConfig.h"
#include "tests/core/TestWorkbook.h"
#include "utility/RTPEncrypter.h"

#include <gtest/gtest.h>

using RTPEncrypter::EncryptConfigFloat;
using RTPEncrypter::EncryptConfigInt;

namespace {

struct CoreConfigs : testing::Test, TestWorkbook {
    void WriteCore(const std::string& sheet, const std::string& text) {
        Write("Core", text);
        // Write() files the text under the machine's folder, so it is copied to the path of the
        // core settings. The copy keeps its text when a second call replaces Test_Core.tsv, which
        // lets one test fill several sheets.
        files["Excels/Core/CoreSetting_" + sheet + ".tsv"] = files["Excels/Machine/Test_Core.tsv"];
    }
    // Gives the encrypted number as text, ready to be a cell of a sheet.
    static std::string Hidden(float value) { return std::to_string(EncryptConfigFloat(value)); }
};

TEST_F(CoreConfigs, HaveDefaultsWhereNothingIsWritten) {
    const CoreConfig& core = CoreConfig::Instance();
    EXPECT_EQ(core.LuckyConfig().CreditsLimbo, 20000u);
    EXPECT_EQ(core.LuckyConfig().LastRTPPercent, 100);
    EXPECT_EQ(core.LuckyConfig().IdealRTP, 0);
    EXPECT_FALSE(core.AdrenergicConfig().SystemOpen);
    EXPECT_EQ(core.AdrenergicConfig().UnluckyModeRatioInShortNormal, 70);
    EXPECT_FALSE(core.RTPPoolConfig().GetRTPPoolCellById(1));
}

TEST_F(CoreConfigs, TellHowMuchOfAPurchaseIsGone) {
    WriteCore(
        "Lucky",
        "key val\nLongLuckyAdd_CreditsFactor2 " + Hidden(3) + "\nLongLuckyAdd_CreditsFactor1 " +
            Hidden(1.5f) + "\nLongLuckyAdd_LuckyFactor2 " + Hidden(0.2f) + "\nLongLuckyAdd_LuckyFactor1 " +
            Hidden(0.5f) + "\n");
    const LuckyConfig& lucky = CoreConfig::Instance().LuckyConfig();
    EXPECT_EQ(lucky.IsInLongLuckyPeriod(1200, 10, 1000, 0, 100), 2);
    // Here 30 against 100 lies above LuckyFactor2 (0.2) and below LuckyFactor1 (0.5), so the
    // answer drops from stage 2 to stage 1.
    EXPECT_EQ(lucky.IsInLongLuckyPeriod(1100, 30, 1000, 0, 100), 1);
    // Differs from the first call only in the first number, 1300 instead of 1200, and that alone
    // turns 2 into 0.
    EXPECT_EQ(lucky.IsInLongLuckyPeriod(1300, 10, 1000, 0, 100), 0);
}

TEST_F(CoreConfigs, KnowWinTiersInTheirOrder) {
    WriteCore(
        "Misc",
        "key val\nNormalWinHighThreshold 5\nBigWinThreshold 10\nMegaWinThreshold 20\nEpicWinThreshold 50\n"
        "IncredibleWinThreshold 100\nBigWinThreshold 1\n");
    // BigWinThreshold is written twice, as 10 and then as 1. That 9.9 is still Normal shows that
    // the first row of a key counts. Thresholds belong to the tier they open: 10 is already Big
    // and 100 already Incredible.
    const std::pair<float, WinType> cases[] = {
        {0, WinType::None},
        {9.9f, WinType::Normal},
        {10, WinType::Big},
        {30, WinType::Huge},
        {60, WinType::Epic},
        {100, WinType::Incredible}};
    for (const auto& [ratio, tier] : cases)
        EXPECT_EQ(PuzzleUtility::GetWinType(ratio), tier) << ratio;
    EXPECT_EQ(PuzzleUtility::GetNormalWinType(5), NormalWinType::High);
    EXPECT_EQ(PuzzleUtility::GetNormalWinType(4.9f), NormalWinType::Low);
}

TEST_F(CoreConfigs, SortTheRangesOfPools) {
    const std::string spins = " " + std::to_string(EncryptConfigInt(20)) + " " +
        std::to_string(RTPEncrypter::EncryptConfigLong(1000)) + " " +
        std::to_string(RTPEncrypter::EncryptConfigLong(900));
    const std::string window = " " + Hidden(0.9f) + " " + Hidden(1) + "\n";
    WriteCore(
        "RTPPoolInit",
        "Id PreSpinTimes InitBet InitWin CoreLuckyMode ResetRTPMin ResetRTPMax\n5" + spins + " Normal" +
            window + "5" + spins + " Unlucky" + window);
    // Builds one row for pool 5, with its limits encrypted and its mode as a plain number.
    const auto range = [](float from, float to, int mode) {
        return "5 " + Hidden(from) + " " + Hidden(to) + " LuckyMode " + std::to_string(mode) + "\n";
    };
    // The rows are out of order on purpose, with the one that starts at 1.2 first, so the expected
    // order can't come from the sheet itself.
    WriteCore(
        "RTPPoolSubsection",
        "Id RTPMin RTPMax RTPPoolResultType RTPPoolResult\n" + range(1.2f, 0, 42) + range(0, 0.8f, 6) +
            range(0.8f, 1.2f, 2));
    const RTPPoolCell* cell = CoreConfig::Instance().RTPPoolConfig().GetRTPPoolCellById(5);
    ASSERT_TRUE(cell);
    EXPECT_EQ(cell->DefaultMode, CoreLuckyMode::Unlucky) << "the later row counts";
    EXPECT_EQ(cell->PreSpinTimes, 20);
    EXPECT_EQ(cell->InitWin, 900u);
    EXPECT_EQ(cell->ResetRTPMin, 0.9f);
    std::vector<CoreLuckyMode> modes;
    for (const RTPPoolSubsection& section : cell->Subsections)
        modes.push_back(section.LuckyMode);
    using enum CoreLuckyMode;
    // Sorted by RTPMin the rows start at 0, 0.8 and 1.2. The last one was written with mode 42 and
    // must come out as Normal.
    EXPECT_EQ(modes, (std::vector{Lucky_NormalWithSlightlyHigherBigWins, Unlucky, Normal}));
    EXPECT_EQ(cell->Subsections[2].RTPMin, 1.2f);
}

TEST_F(CoreConfigs, GroupWavesIntoTrends) {
    std::string rows = "Id AdrenergicStrategyCategory WaveId SpinCountWindow CredtisRatioWindow "
                       "AdrenergicTrendSlope RTPTrend CoreLuckyMode\n";
    // A trend is a run of rows with the same Id. The first two rows share Id 3 and form one
    // PostPay trend, although the second names NoPayToDie. Id 4 starts the next trend, and the
    // final 3 opens a new one instead of joining the first.
    for (const char* trend : {"3 PostPay", "3 NoPayToDie", "4 NoPayToDie", "3 PostPay"})
        rows += std::string(trend) + " 1 10,20 90,110 Quick Short Count\n";
    WriteCore("AdrenergicTrends", rows);
    const AdrenergicConfig& config = CoreConfig::Instance().AdrenergicConfig();
    const auto& postPay = config.Strategys(AdrenergicStrategyCategory::PostPay);
    ASSERT_EQ(postPay.size(), 2u);
    EXPECT_EQ(postPay[0].size(), 2u) << "its first row says where a trend belongs";
    EXPECT_EQ(postPay[1].size(), 1u);
    EXPECT_EQ(config.Strategys(AdrenergicStrategyCategory::NoPayToDie).size(), 1u);
}

TEST_F(CoreConfigs, ReadListsOfBonusGames) {
    Write(
        "Basic",
        "key val\nBuckSymbols 0,5,0,10,20\nFreeSpinBasicRatioForTime 1,2,3\nTrigDeluxeVagasRowCount 0,0,5,10\n"
        "DollarRollLevelUpPossibility 1-0.6,2-0.3,3-0.1\nLuckyDollarRollLevelUpPossibility 1-0.5,1-0.5\n"
        "NormalTrigFreeSpinProb 1\nUnluckyReSpinStopCountWeights 2\n");
    const auto basic = world.content.Load<BasicSheet>("Excels/Machine/Test_Basic.tsv");
    // These are the positions of the zeros in 0,5,0,10,20.
    EXPECT_EQ(LuckyBucksConfig(basic).BlackIndexs(), (std::vector{0, 2}));
    const ReSpinConfig respins(basic);
    EXPECT_EQ(respins.GetFreeSpinBasicRatioByTime(0), 1);
    // The list has three entries, so time 7 gets the last one.
    EXPECT_EQ(respins.GetFreeSpinBasicRatioByTime(7), 3);
    const DeluxeVagasConfig deluxe(basic);
    EXPECT_EQ(deluxe.GetFreeSpinTimesByCount(3), 10);
    // Unlike the ratios above, a count outside the list, on either side, gives 0 and not the
    // nearest entry.
    EXPECT_EQ(deluxe.GetFreeSpinTimesByCount(4), 0);
    EXPECT_EQ(deluxe.GetFreeSpinTimesByCount(-1), 0);
    EXPECT_EQ(deluxe.GetTrigFreeSpinProb(CoreLuckyMode::Lucky_NormalWithMuchHigherBigWins), std::vector{1});
    EXPECT_EQ(deluxe.GetRespinStopReelWeight(CoreLuckyMode::Unlucky), std::vector{2});
    // The lucky list names step 1 twice (1-0.5,1-0.5), which must stop the constructor.
    EXPECT_THROW(DollarRollConfig{basic}, std::runtime_error) << "a step is there twice";
}

TEST_F(CoreConfigs, FavourTheFirstSlotOfAWheel) {
    auto sheet = std::make_shared<WheelSheet>();
    for (const float weight : {0.0f, 5.0f, 5.0f})
        sheet->DataArray.emplace_back().prob = weight;
    const WheelConfig wheel(sheet);
    // Turns the returned pointer into a slot number. This works because the config hands out
    // pointers into the sheet's own array, which must not grow in between.
    const auto slotAt = [&](float value) { return wheel.GetFetchData(value) - sheet->DataArray.data(); };
    EXPECT_EQ(wheel.ProbSum(), 10);
    // The running sums are 0, 5 and 10, and the first slot whose sum reaches the value is taken.
    // So 0 lands on slot 0 despite its weight of 0, 5 stays on slot 1, 5.5 moves on to slot 2, and
    // 11 exceeds the total and finds nothing.
    EXPECT_EQ(slotAt(0), 0);
    EXPECT_EQ(slotAt(5), 1);
    EXPECT_EQ(slotAt(5.5f), 2);
    EXPECT_FALSE(wheel.GetFetchData(11));
}

} // namespace
