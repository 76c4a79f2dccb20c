/*
 * Checks how the stops of the reels become wins, near hits and hype. A test replaces the sheets it
 * needs and then calls Open(), which builds the configuration and the checker on it. Some tests
 * hand a single row and a line of symbols to IsMatchPimData(); others give stop indexes, counted
 * from 0, and let the checker read the strips.
 */
#include "core/spin/CoreChecker.h"

#include "core/spin/CoreUtility.h"
#include "core/spin/MachineConfig.h"
#include "tests/core/TestWorkbook.h"
#include "utility/StringParsing.h"

#include <gtest/gtest.h>

namespace {

struct CoreCheckers : testing::Test, TestWorkbook {
    CoreCheckers() {
        Write("Basic", "key val\nReelCount 3\nNearHitProbs 0.2,0.3,0.5\n");
        Write(
            "Symbol",
            "name symbolType artAsset multiplier slideType\n"
            "Blank Blank - - -\nSeven Seven - 5 -\nBar Bar - - -\nSevenBar SevenBar - - -\n"
            "Bell Cherry2 - - -\nStar Bonus - - -\nWild Wild - 2 -\nTriple Wild - 3 -\nHigh Wild7 - 1 -\n"
            "Plus WildAdd - 2 -\nJoker WildCherry - 1 -\nBonusWild BonusWild - 1 -\nFly Bar - - UpDown\n");
        Write(
            "Reel",
            "id reel1 reel2 reel3\n"
            "1 Star Star Bar\n2 Blank Blank Blank\n3 Bar Bar Star\n4 Star Blank Blank\n5 Blank Bar Bar\n"
            "6 Blank Blank Blank\n7 Seven Seven Seven\n8 Blank Blank Blank\n");
        Write("Payout", "id symbols payoutType count ratio overallHit\n1 Seven All 3 10 0.1\n");
        Write("NearHit", "id symbols payoutType count overallHit\n1 Seven All 3 0.1\n");
    }

    void Open() {
        // The Lucky sheets are copies of the normal ones. They are made here and not in the
        // constructor, so that they follow what a test has rewritten.
        for (const char* sheet : {"Payout", "NearHit"}) {
            files["Excels/Machine/Test_Lucky" + std::string(sheet) + ".tsv"] =
                files["Excels/Machine/Test_" + std::string(sheet) + ".tsv"];
        }
        // The checker is built on the configuration, so this has to come first.
        config.emplace("Test");
        checker.emplace(*config);
    }

    PerReel<int> Symbols(const std::string& names) const {
        PerReel<int> symbols;
        // A name that the Symbol sheet lacks, such as open in the cases below, stands for a reel
        // without a symbol.
        for (const std::string& name : StringUtility::Split(names, ' '))
            symbols.push_back(config->SymbolConfig.GetSymbol(name));
        return symbols;
    }

    int CheckRow(const StopIndexes& stops) const {
        const CoreCheckResult check = checker->CheckResult(stops, nullptr, CoreCheckMode::PayoutOnly);
        return check.Payout ? check.Payout->Data->id : 0;
    }

    std::optional<MachineConfig> config;
    std::optional<CoreChecker> checker;
};

PayoutData Row(PayoutType type, const std::string& symbols, int count, int jackpotCount = 0) {
    PayoutData row;
    row.id = 1;
    row.payoutType = type;
    row.symbols = StringUtility::Split(symbols, ',');
    row.count = count;
    row.jackpotCount = jackpotCount;
    return row;
}

TEST_F(CoreCheckers, KnowWhatWildsStandFor) {
    using enum PayoutType;
    Open();
    // Ordered takes no wilds, OrderedWild does. High stands for a seven but not for a bar; Plus
    // and Joker stand for a Bell, which the plain Wild does not. An @ takes anything, even an open
    // reel. Any counts fitting reels wherever they are, Continuous wants them side by side, and
    // Start wants them from the first reel on.
    const struct {
        PayoutType type;
        const char* symbols;
        int count;
        const char *shown, *taking; // a reel that takes part is a 1; empty for no match
    } cases[] = {
        {Ordered, "Seven,Seven,Seven", 3, "Seven Seven High", ""},
        {OrderedWild, "Seven,Seven,Seven", 3, "Seven Wild High", "111"},
        {OrderedWild, "Bar,Bar,Bar", 3, "Bar Bar High", ""},
        {OrderedWild, "Bell,Bell,Bell", 3, "Bell Plus Joker", "111"},
        {OrderedWild, "Bell,Bell,Bell", 3, "Bell Bell Wild", ""},
        {Ordered, "@,Bar,@", 3, "open Bar open", "111"},
        {All, "Bar", 3, "Bar Wild BonusWild", "111"},
        {All, "Bar", 3, "Bar Bar SevenBar", ""},
        {All, "Bar", 4, "Bar Bar Bar", ""},
        {All, "Bar", 3, "Bar Bar open", ""},
        {Any, "Bar,Bell", 2, "Bar Blank Bell", "101"},
        {Any, "Bar,Bell", 2, "Bar Blank Blank", ""},
        {Continuous, "Bar", 2, "Bell Bar Bar", "011"},
        {Continuous, "Bar", 2, "Bar Bell Bar", ""},
        {Start, "Bar", 2, "Bar Bar Bell", "110"},
        {Start, "Bar", 2, "Bell Bar Bar", ""},
    };
    for (const auto& c : cases) {
        const PayoutData data = Row(c.type, c.symbols, c.count);
        const PimRow row(data, &data, config->SymbolConfig);
        PerReel<bool> flags(3);
        const bool isMatch = checker->IsMatchPimData(row, {Symbols(c.shown), {0, 0, 0}}, flags);
        std::string taking;
        for (const bool flag : flags)
            taking += flag ? '1' : '0';
        // The flags mean something only after a match, so a row that fails is compared as an empty
        // string whatever they hold.
        EXPECT_EQ(isMatch ? taking : "", c.taking)
            << engine::NameOf(c.type) << " " << c.symbols << " on " << c.shown;
    }
}

TEST_F(CoreCheckers, NeverLetARowWithMoreJackpotsTakeThePlaceOfTheDrawnOne) {
    Open();
    const PayoutData drawn = Row(PayoutType::Any, "Bell", 3, 2);
    const PimRow target(drawn, &drawn, config->SymbolConfig);
    const struct {
        int count, jackpotCount;
        // The drawn row has 3 symbols and 2 jackpots. A row with as many symbols and more jackpots
        // is refused, while one with 2 symbols may have 3 jackpots.
        bool isMatch;
    } cases[] = {{3, 3, false}, {3, 2, true}, {3, 1, true}, {2, 3, true}};
    for (const auto& c : cases) {
        const PayoutData data = Row(PayoutType::Any, "Bell", c.count, c.jackpotCount);
        const PimRow row(data, &data, config->SymbolConfig);
        PerReel<bool> flags(3);
        const CoreChecker::Line line{Symbols("Bell Bell Bell"), {0, 0, 0}, false, &target};
        EXPECT_EQ(checker->IsMatchPimData(row, line, flags), c.isMatch) << c.count << " " << c.jackpotCount;
    }
}

TEST_F(CoreCheckers, TakeTheFirstRowThatMatches) {
    Write(
        "Payout",
        "id symbols payoutType count ratio overallHit\n"
        "1 Star UnOrdered 3 20 0.1\n2 Bar Any 1 1 0.1\n3 Bar All 3 10 0.1\n");
    Write(
        "NearHit",
        "id symbols payoutType count overallHit\n1 Star UnOrdered 3 0.1\n2 Seven,Seven,Seven Ordered 3 0.1\n");
    Open();
    // Index 2 of the first two strips and index 4 of the third are bars. Row 3 fits as well and
    // has the higher ratio, but row 2 comes first in the sheet.
    EXPECT_EQ(CheckRow({2, 2, 4}), 2) << "three bars are also any one";
    EXPECT_EQ(CheckRow({1, 1, 3}), 1) << "a star beside the line on each reel";
    // Stop 7 is the last of the strip, so the window of reel 2 has the stops 6, 7 and 0, and its
    // star is on 0.
    EXPECT_EQ(CheckRow({3, 7, 3}), 1) << "the window goes round the strip";
    EXPECT_EQ(CheckRow({1, 1, -1}), 0);
    EXPECT_EQ(CheckRow({6, 6, 5}), 0);

    const auto check = [&](const StopIndexes& stops) {
        const CoreCheckResult result = checker->CheckResult(stops, nullptr, CoreCheckMode::All);
        return result.NearHit ? result.NearHit->Data->id : 0;
    };
    EXPECT_EQ(check({1, 1, 5}), 1) << "two stars of three";
    // Reel 3 stands on 5 and its seven is on 6. One reel that misses by a stop makes a near hit,
    // two do not.
    EXPECT_EQ(check({6, 6, 5}), 2) << "the last seven is a stop away";
    EXPECT_EQ(check({6, 5, 5}), 0) << "two sevens are";
    // From -1 the strip goes round to 7, which is next to the seven on 6.
    EXPECT_EQ(check({6, 6, -1}), 2) << "an open reel counts as if it stood before its first stop";
}

TEST_F(CoreCheckers, SlideFromBlanksOntoSymbols) {
    Write("Basic", "key val\nReelCount 3\nHasSlide true\nNearHitProbs 0.2,0.3,0.5\n");
    Write(
        "Reel",
        "id reel1 reel2 reel3\n"
        "1 Fly Fly Fly\n2 Blank Blank Blank\n3 Bar Fly Bar\n4 Blank Blank Blank\n5 Seven Seven Seven\n");
    Write(
        "Payout",
        "id symbols payoutType count ratio overallHit\n1 Fly,Fly,Fly Ordered 3 10 0.1\n2 Fly Any 2 1 0.1\n");
    Open();
    // Stop 1 is a blank beside the fly on 0. It slides there because the slideType of the fly
    // allows it, so three blanks pay as three flies.
    EXPECT_EQ(CheckRow({1, 1, 1}), 1);
    EXPECT_EQ(CheckRow({0, 3, 4}), 2) << "down onto the fly, for a seven does not slide";
    EXPECT_EQ(CheckRow({4, 4, 4}), 0);
    // Down leads to the lower index, here from 1 to the fly on 0. Up leads to the bar on 2, which
    // does not slide.
    EXPECT_TRUE(config->ReelConfig.GetSingleReel(0).ShouldSlideToNeighbor(1, SpinDirection::Down));
    EXPECT_FALSE(config->ReelConfig.GetSingleReel(0).ShouldSlideToNeighbor(1, SpinDirection::Up));
}

TEST_F(CoreCheckers, MultiplyByTheWildsOfTheLine) {
    Open();
    PayoutData row = Row(PayoutType::Any, "Seven", 1);
    row.ratio = 1.5f;
    // The wilds are worked through from left to right, starting with the value of the first: Wild
    // Triple Plus is 2 * 3 + 2 = 8, but Plus Plus Triple is (2 + 2) * 3 = 12. Times the ratio of
    // 1.5 this gives 12 and 18.
    const struct {
        const char* shown;
        float reward;
    } cases[] = {
        {"Seven Seven Seven", 1.5f}, // whatever the multiplier of a common symbol says
        {"Wild Triple Seven", 9},
        {"Wild Triple Plus", 12},
        {"Seven Plus High", 3},
        {"Plus Plus Triple", 18},
    };
    for (const auto& c : cases)
        EXPECT_EQ(CoreUtility::GetReward(*config, row, Symbols(c.shown), PerReel<bool>(3, true)), c.reward)
            << c.shown;
    // Only reels that take part multiply: without the Triple it is 1.5 * 2 = 3. A fixed row keeps
    // its ratio whatever the wilds say.
    EXPECT_EQ(CoreUtility::GetReward(*config, row, Symbols("Wild Triple Seven"), {true, false, true}), 3);
    row.isFixed = true;
    EXPECT_EQ(CoreUtility::GetReward(*config, row, Symbols("Wild Triple Seven"), {true, true, true}), 1.5f);
}

TEST_F(CoreCheckers, PayByTheLevelOfTheBet) {
    Write("Basic", "key val\nReelCount 3\nPeriodRatioBets 1000,5000\n");
    Open();
    PayoutData row = Row(PayoutType::All, "Seven", 3);
    row.ratio = 9;
    EXPECT_EQ(PayoutHelper::GetRatio(1000, config->BasicConfig, row), 9);
    // Once a row has period ratios they replace its plain ratio of 9. The bets in the sheet are
    // inclusive upper ends, so 1000 is in the first level and 1001 in the second, and bets above
    // the last end keep the last ratio.
    row.periodRatios = {2, 3};
    EXPECT_EQ(PayoutHelper::GetRatio(1000, config->BasicConfig, row), 2);
    EXPECT_EQ(PayoutHelper::GetRatio(1001, config->BasicConfig, row), 3);
    EXPECT_EQ(PayoutHelper::GetRatio(9000, config->BasicConfig, row), 3);
}

// Reels hype for rows that the workbook lists, and for large wins.
TEST_F(CoreCheckers, HypeForWhatTheFirstReelsPromise) {
    Write(
        "Basic",
        "key val\nReelCount 3\nNearHitProbs 0.2,0.3,0.5\nHypeEffectWinType 2,1\nHypeEffectMinRatio 5\n");
    Write(
        "Payout",
        "id symbols payoutType count ratio overallHit\n"
        "1 Bar,Bar,@ Ordered 3 1 0.1\n2 Seven All 3 2 0.1\n3 Blank All 3 7 0.1\n");
    Open();
    TrialRecords records;
    const CoreMachine machine("Test", records);
    // The ID is the place of the row in HypeEffectWinType: with 2,1 the sevens of row 2 give 0 and
    // the bars of row 1 give 1. The number after the list, 2, is for a large win, here three
    // blanks that pay 7 against a HypeEffectMinRatio of 5. The lambda returns -1 for no hype.
    const auto hype = [&](const StopIndexes& stops, int reel) {
        CoreSpinResult result(SpinResultType::Loss, machine, std::make_shared<CoreSpinInput>(100, 3));
        result.SetStopIndexes(stops);
        return machine.Checker()->ShouldHype(result, reel) ? result.HypeMatchID : -1;
    };
    EXPECT_EQ(hype({6, 6, 5}, 2), 0) << "two sevens";
    EXPECT_EQ(hype({6, 6, 5}, 0), -1) << "nothing has stopped yet";
    EXPECT_EQ(hype({2, 2, 5}, 2), 1) << "two bars";
    EXPECT_EQ(hype({2, 0, 5}, 2), -1) << "a free place of a row promises nothing";
    // Unlike the listed rows, a large win already hypes at reel 0, before any reel has stopped.
    EXPECT_EQ(hype({1, 1, 1}, 0), 2) << "a large win";
}

} // namespace
