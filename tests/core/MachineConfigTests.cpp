/*
 * Checks how a machine's configuration is built from its sheets: the odds derived for lucky modes,
 * the reel strips, the settings of bonus games and the pay lines. The fixture writes a workbook
 * that is accepted as it stands, and each test replaces the sheets it is about before it builds a
 * config. Faults have to show while the config is built, so Problem turns the error thrown there
 * into text for comparison.
 */
#include "core/spin/MachineConfig.h"

#include "core/spin/SmallGameConfigs.h"
#include "core/spin/WheelConfig.h"
#include "tests/core/TestWorkbook.h"

#include <gtest/gtest.h>

namespace {

struct MachineConfigs : testing::Test, TestWorkbook {
    MachineConfigs() {
        Write("Basic", "key val\nReelCount 3\n");
        Write(
            "Symbol",
            "name symbolType artAsset multiplier switchSymbolNames switchSymbolProbs\nBlank Blank - - - -\n"
            "Bar Bar - - - -\nWild Wild - 2 - -\nPlus WildAdd - 2 - -\nCloud Volatile - - Bar,Wild 1,1\n");
        // The dash in reel3 stands above another Bar, to show that the strip ends at the first
        // empty cell.
        Write(
            "Reel",
            "id reel1 reel2 reel3\n1 Bar Plus Wild\n2 Blank Blank Blank\n3 Bar Bar Bar\n4 Blank Blank Blank\n"
            "5 Bar Bar -\n6 Blank Blank Bar\n");
        // Five rows with equal odds but ratios from 0.5 to 150, so that a change in the odds shows
        // which sizes of wins a mode treats differently.
        for (const char* sheet : {"Payout", "LuckyPayout"})
            Write(
                sheet,
                "id symbols payoutType count ratio overallHit\n1 Bar Any 1 0.5 10\n2 Bar Any 1 2 10\n"
                "3 Bar Any 1 10 10\n4 Bar Any 1 20 10\n5 Bar Any 1 150 10\n");
        for (const char* sheet : {"NearHit", "LuckyNearHit"})
            Write(sheet, "id symbols payoutType count overallHit\n1 Bar All 3 0.3\n");
    }

    // Returns the message with which the sheets are refused, or an empty string if they are
    // accepted. Only runtime errors count as a refusal, and others make the test fail.
    std::string Problem() {
        try {
            const MachineConfig config("Test");
        } catch (const std::runtime_error& error) {
            return error.what();
        }
        return "";
    }
};

TEST_F(MachineConfigs, DeriveTheOddsOfLuckyModes) {
    // The setting is the share of its odds that a row keeps. With 0.5 the first three rows keep 5
    // of 10 each, and the 15 they lose go to the row of ratio 20, which gets 25. With 0 they lose
    // all 30 and it gets 40. The row of ratio 150 stays at 10.
    files["Excels/Core/CoreSetting_AdrenergicSetting.tsv"] =
        "key\tval\nLuckySlightlyExchangeRatioOnSingleLine\t0.5\nLuckyHigherExchangeRatioOnSingleLine\t0\n";
    using enum CoreLuckyMode;
    const struct {
        CoreLuckyMode mode;
        std::vector<float> odds;
        float total;
    } cases[] = {
        {Normal, {10, 10, 10, 10, 10}, 50},
        {Unlucky, {10, 10, 10, 10, 10}, 50}, // there is no sheet for it
        {Unlucky_NormalWithoutBigWins, {10, 10, 0, 0, 0}, 20},
        {Unlucky_NormalWithoutSmallWins, {0, 0, 10, 10, 10}, 30},
        {Unlucky_NormalWithoutWins, {0, 0, 0, 0, 0}, 0},
        {Lucky_NormalWithSlightlyHigherBigWins, {5, 5, 5, 25, 10}, 50},
        {Lucky_NormalWithMuchHigherBigWins, {0, 0, 0, 40, 10}, 50},
    };
    const MachineConfig config("Test");
    for (const auto& c : cases) {
        EXPECT_EQ(config.GetPayoutConfig(c.mode)->OverallHitArray(), c.odds) << engine::NameOf(c.mode);
        // The modes that shift odds keep the total of 50, so wins get larger but not more
        // frequent. Those that leave rows out lower it.
        EXPECT_EQ(config.GetPayoutConfig(c.mode)->TotalProb(), c.total) << engine::NameOf(c.mode);
    }
}

TEST_F(MachineConfigs, KnowTheStripsOfTheReels) {
    const MachineConfig config("Test");
    // Reels are counted from 0, so this is the column reel2, with Plus at stop 0.
    const SingleReel& second = config.ReelConfig.GetSingleReel(1);
    EXPECT_EQ(config.ReelConfig.GetSingleReel(2).SymbolCount(), 4) << "an empty cell ends it";
    // The strip is a ring of six stops: the one before stop 0 is stop 5, which is why its offset
    // is -1 and not 5.
    EXPECT_EQ(second.GetVisibleStopIndexes(0), (std::array{5, 0, 1}));
    EXPECT_EQ(second.GetStopOffset(5), -1);
    // Plus at stop 0 can be seen from that stop and from the two next to it, again around the end
    // of the strip.
    EXPECT_EQ(
        std::vector(second.WildNeighborStops().begin(), second.WildNeighborStops().end()),
        (std::vector{0, 1, 5}));
    EXPECT_TRUE(second.WildSymbols().empty()) << "generators never put a wild that adds on the line";
}

TEST_F(MachineConfigs, HaveSettingsAndWheelsOfTheirBonusGames) {
    Write(
        "Basic",
        "key val\nReelCount 3\nSmallGameTypes TapBox,FixWild\nJackpotScore 1\nWheelSheetNames Wheel\n"
        "TapBoxPuzzleType PuzzleTapBox\nTapBoxWinRatios 2\nTapBoxWinProbsOfNormal 0.5\nTapBoxWinProbsOfLucky 0.5\n"
        "TapBoxRatioProbsOfNormal 1\nTapBoxRatioProbsOfLucky 1\n");
    Write("Wheel", "iD ratio prob\n1 5 1\n");
    Write("LuckyWheel", "iD ratio prob\n1 9 1\n");
    const MachineConfig config("Test");
    EXPECT_TRUE(config.GetSmallGameConfig<TapBoxConfig>(SmallGameState::TapBox));
    EXPECT_FALSE(config.GetSmallGameConfig<SheetConfigBase>(SmallGameState::FixWild)) << "it has none";
    EXPECT_TRUE(config.BasicConfig.HasSmallGame(SmallGameState::FixWild));
    EXPECT_TRUE(config.BasicConfig.HasSmallGame(SmallGameState::Jackpot)) << "for its display";
    EXPECT_FALSE(config.BasicConfig.HasSmallGame(SmallGameState::FreeSpin));
    // Unlucky has no wheel of its own and takes the plain sheet with ratio 5, while LongLucky
    // takes the lucky one with 9. A name that isn't listed gives null.
    EXPECT_EQ(config.GetCurWheelConfig(CoreLuckyMode::Unlucky, "Wheel")->DataArray()[0].ratio[0], 5);
    EXPECT_EQ(config.GetCurWheelConfig(CoreLuckyMode::LongLucky, "Wheel")->DataArray()[0].ratio[0], 9);
    EXPECT_FALSE(config.GetCurWheelConfig(CoreLuckyMode::Normal, "Wheel2"));
}

TEST_F(MachineConfigs, RefuseFaultyWorkbooks) {
    EXPECT_EQ(Problem(), "");
    const struct {
        // The last text is a part of the message that must name the culprit, so that whoever edits
        // the sheets can find it.
        const char *sheet, *text, *problem;
    } cases[] = {
        {"Basic", "key val\nReelCount three\n", "\"three\""},
        {"Basic", "key val\nReelCount 2\n", "three or four reels"},
        {"Basic", "key val\nReelCount 3\nForceWinPayoutId 6\n", "ForceWinPayoutId"},
        {"Basic", "key val\nReelCount 3\nWheelSheetNames Wheel\n", "\"Wheel\""},
        {"Reel", "id reel1 reel2 reel3\n1 Bar Bar Bar\n2 Bar Bar Bra\n3 Bar Bar Bar\n", "\"Bra\""},
        {"Reel", "id reel1 reel2 reel3\n1 Bar Bar Bar\n2 Bar Bar Bar\n3 Bar Bar -\n", "reel 3 is too short"},
        {"Payout", "id symbols payoutType count ratio overallHit\n1 Bra Any 1 2 10\n", "\"Bra\""},
        {"Payout", "id symbols payoutType count ratio overallHit\n1 @ UnOrdered 3 2 10\n", "must name it"},
        {"UnluckyPayout",
         "id symbols payoutType count ratio overallHit\n1 Bar Any 1 much 0\n",
         "\"UnluckyPayout\""},
    };
    const auto sound = files;
    for (const auto& c : cases) {
        // Each case starts from the accepted workbook, so its own fault is the only one in it.
        files = sound;
        Write(c.sheet, c.text);
        // Configs were loaded before from these sheets, so the reader is set anew after each
        // change. Tests that write sheets again after a load need to do the same.
        world.content.SetReader(ReadFrom(files));
        EXPECT_NE(Problem().find(c.problem), std::string::npos) << Problem() << "; expected: " << c.problem;
    }
}

// Each of these would end the game, or keep it busy for good, once its bonus game comes.
TEST_F(MachineConfigs, RefuseSettingsWithWhichABonusGameCannotBePlayed) {
    const struct {
        // An empty problem means that the settings must be accepted. These cases guard against
        // checks that are too strict, such as one for a game that the machine doesn't have.
        const char *game, *settings, *problem;
    } cases[] = {
        {"BonusRespin", "RespinSwitchSymbolProb 1,1", ""},
        {"BonusRespin", "RespinSwitchSymbolProb 1,1,1", "RespinSwitchSymbolProb"},
        {"BonusRespin", "FewTimesRespinSwitchSymbolProb 1,1,1", ""}, // of a game that the machine lacks
        {"BonusFewTimesRespin", "FewTimesRespinCount 0", "FewTimesRespinCount"},
        {"BonusFewTimesRespin", "FewTimesRespinCount 1", "of type Jackpot"},
        {"BonusFewTimesRespin", "FewTimesRespinCount 1000000000", "FewTimesRespinCount"},
        {"FreeSpin", "FreeSpinType FixCount\nFreeSpinFixCounts 8,-1", "FreeSpinFixCounts"},
        {"FreeSpin", "FreeSpinType FixCount\nFreeSpinFixCounts 8\nFreeSpinHitsNonWin 1", ""},
        {"FreeSpin",
         "FreeSpinType FixCuont\nFreeSpinFixCounts 8\nFreeSpinHitsNonWin 1",
         "FreeSpinHitsNonWin"},
        {"DeluxeVegas", "BonusBetCount 0", "BonusBetCount"},
        {"DeluxeVegas", "TrigDeluxeVagasRowCount 1,1", "TrigDeluxeVagasRowCount"},
        {"None", "TriggerType Collect", "CollectSymbols"},
        {"None", "TriggerType Collect\nCollectSymbols Key", "CollectSymbols"},
        {"None", "TriggerType Collect\nCollectSymbols Bar", ""},
        {"None", "CollectType 2", "Collect2Symbols"},
        {"NinelineReSpin", "BonusBetRatio 5\nBonusBetRatioProb 0", "BonusBetRatio"},
        {"NinelineReSpin", "BonusBetRatio 5,0\nBonusBetRatioProb 1,1", "BonusBetRatio"},
        {"NinelineReSpin", "BonusBetRatio 5\nBonusBetRatioProb 1\nBonusBetCount 0", "BonusBetCount"},
        {"NinelineLuckyRatio", "LuckyRatios 2,3\nNormalRatioWeights 1,0\nLuckyRatioWeights 1,1", ""},
        {"NinelineLuckyRatio", "LuckyRatios 2\nNormalRatioWeights 1,0\nLuckyRatioWeights 1,1", "LuckyRatios"},
        {"NinelineLuckyRatio",
         "LuckyRatios 2,3\nNormalRatioWeights 1,-3\nLuckyRatioWeights 1,1",
         "LuckyRatios"},
        {"Cornucopia",
         "FreeSpinDefaultStep 8\nFreeSpinRadioProb 0,0,0,0\nLowWinRadio 1,2,3",
         "FreeSpinRadioProb"},
    };
    for (const auto& c : cases) {
        Write(
            "Basic",
            std::string("key val\nReelCount 3\nSmallGameTypes ") + c.game + "\n" + c.settings + "\n");
        world.content.SetReader(ReadFrom(files));
        const std::string problem = Problem();
        // An empty text is found in every string, so the cases without a problem need a comparison
        // of their own.
        EXPECT_TRUE(*c.problem ? problem.find(c.problem) != problem.npos : problem.empty())
            << c.settings << ": " << problem;
    }
}

TEST_F(MachineConfigs, NameLinesByTheirLastRow) {
    PaylineSheet sheet;
    for (const int row : {0, -1, 1}) {
        PaylineData& line = sheet.DataArray.emplace_back();
        // The rows -1 and 1 share the id 4 on purpose, and row 0 has 7.
        line.id = row == 0 ? 7 : 4;
        line.reel1 = line.reel2 = line.reel3 = row;
    }
    Write("Basic", "key val\nReelCount 3\nIsMultiLine true\nMultiLineMethod Exhaustive\n");
    const BasicConfig basic(world.content.Load<BasicSheet>("Excels/Machine/Test_Basic.tsv"));
    const PaylineConfig lines(sheet, basic);
    std::vector<int> ids;
    for (const PaylineConfig::Line& line : lines.AlllineList()) {
        if (line.IsPayline)
            ids.push_back(line.Id);
    }
    // Three offsets on each of three reels make 3 * 3 * 3 lines, whether or not they are pay
    // lines.
    EXPECT_EQ(lines.AlllineList().size(), 27u);
    EXPECT_EQ(lines.AlllineList()[1].Offsets, (PerReel<int>{0, -1, -1})) << "the first reel changes fastest";
    // The lines come in the order of their offsets: row -1 first, then 0 and 1. Id 4 goes to the
    // last row that claims it, so the line of row -1 is left with 0 but still counts as a pay
    // line.
    EXPECT_EQ(ids, (std::vector{0, 7, 4}));
}

} // namespace
