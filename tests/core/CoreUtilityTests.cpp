/*
 * Checks the helpers that search reels and spin results for symbols, on a machine with three stops
 * per reel and two paylines. One test hands the helpers cells picked by hand, the other fills a
 * result from chosen stops and compares what lies on the payline with everything in view.
 */
#include "core/spin/CoreUtility.h"

#include "core/spin/CoreSpinResult.h"
#include "tests/core/TestWorkbook.h"

#include <gtest/gtest.h>

namespace {

struct CoreUtilities : testing::Test, TestWorkbook {
    CoreUtilities() {
        Write(
            "Basic",
            "key val\nReelCount 3\nIsMultiLine true\nMultiLineMethod SymbolProb\n"
            "MultiLinePaylineRatioType DividePayline\n");
        Write("Symbol", "name symbolType artAsset\nBar Bar -\nStar Bonus -\nGhost BonusWild -\n");
        Write(
            "Reel",
            "id reel1 prob1 reel2 prob2 reel3 prob3\n1 Star 1 Bar 1 Ghost 1\n2 Bar 1 Bar 1 Bar 1\n3 Bar 1 Bar 1 Star 1\n");
        Write("Payline", "id reel1 reel2 reel3\n1 0 0 0\n2 1 1 1\n");
        Write("Payout", "id symbols payoutType count ratio overallHit\n1 Bar All 3 5 0\n");
    }
    TrialRecords records;
};

TEST_F(CoreUtilities, AskForWholeReelsAndExactTypes) {
    const CoreMachine machine("Test", records);
    const ReelConfig& reels = machine.Config().ReelConfig;
    const CoreSymbol star = reels.CreateCoreSymbol(0, 0), ghost = reels.CreateCoreSymbol(2, 0), none;
    const CoreUtility::ReelSymbols cells{{star, star}, {star, ghost}, {star, none}, {}};
    // The last reel has no cells and still counts as full, as nothing on it fails to match.
    EXPECT_EQ(CoreUtility::GetFullMatchReelIndexs(cells, SymbolType::Bonus), (std::vector{0, 3}));
    EXPECT_EQ(CoreUtility::GetCanMatchReelIndexs(cells, SymbolType::Bonus), (std::vector{0, 1, 2}));
    // Two on the first reel and one each on the next two. Ghost is a BonusWild and doesn't count
    // as Bonus.
    EXPECT_EQ(CoreUtility::GetMatchSymbolCount(cells, SymbolType::Bonus), 4);
    // 1001 over two lines gives 500, and the rest is dropped.
    EXPECT_EQ(CoreUtility::GetNormalizedBetAmount(machine.Config(), 1001), 500u) << "for each of two lines";
}

TEST_F(CoreUtilities, FindSymbolsThatPlayersSee) {
    const CoreMachine machine("Test", records);
    CoreSpinResult result(SpinResultType::Loss, machine, std::make_shared<CoreSpinInput>(100, 3));
    // The stops must be set before the cells beside the line can be filled from them.
    result.SetStopIndexes({0, 0, 1});
    result.FillNonPayoutLineSymbolList();
    const auto isStar = [](const std::string& name) { return name == "Star"; };
    // One Star lies on the line of reel 1. The other is next to the Bar on which reel 3 halts, so
    // it is in view but off the line.
    EXPECT_EQ(CoreHelper::GetIndexCountForAllVisibleStopIndexes(machine.Config(), result.Stops, isStar), 2);
    EXPECT_EQ(CoreHelper::GetSymbolForPaylineStopIndexes(result, isStar).size(), 1u);
    const std::vector<CoreSymbol> all = CoreHelper::GetSymbolsForAllVisibleStopIndexes(result, isStar);
    ASSERT_EQ(all.size(), 2u);
    // Ids count from 1, so reel index 2 and stop index 2 are both 3.
    EXPECT_EQ(all[1].ReelId, 3);
    EXPECT_EQ(all[1].StopId, 3);

    const auto isBonus = [](const CoreSymbol& symbol) {
        return IsMatchSymbolType(symbol.Data->symbolType, SymbolType::Bonus);
    };
    // Keeps the place of each reel and leaves those without a match empty.
    const PerReel<CoreSymbol> held = CoreUtility::FetchSymbols(result.SymbolList, isBonus);
    EXPECT_TRUE(held[0] && !held[1] && !held[2]);
}

} // namespace
