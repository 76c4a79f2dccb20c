/*
 * Checks machines with several pay lines: what the lines pay, how stops are drawn for each method,
 * and which symbols turn into others. A test writes the sheets with one of the fixture's helpers,
 * replaces some if needed, and calls Open, which reads them. After that it spins or asks the
 * checker about given stops. The seed in the shared records moves on with each spin, and this lets
 * tests count draws or repeat them with a generator of their own.
 */
#include "core/features/RTPCtrlManager.h"
#include "core/spin/CoreMachine.h"
#include "core/spin/CoreMultiLineChecker.h"
#include "tests/core/TestWorkbook.h"

#include <gtest/gtest.h>

#include <set>

namespace {

struct MultiLines : testing::Test, TestWorkbook {
    MultiLines() {
        Write(
            "Symbol",
            "name symbolType artAsset multiplier switchSymbolNames switchSymbolProbs\n"
            "Blank Blank - - - -\nSeven Seven - - - -\nBar Bar - - - -\nWild Wild - 2 - -\nChip BonusBet - - - -\n"
            "Star Bonus - - - -\nPearl Jackpot - - - -\nTide Volatile - - Star 1\nFoam Volatile - - Wild 1\n");
        Write("Payout", "id symbols payoutType count ratio\n1 Seven All 3 10\n2 Bar All 3 4\n");
        // The numbers are offsets from the stop of each reel, so 1 is the stop after it and -1 the
        // one before. The last two lines run from corner to corner.
        Write("Payline", "id reel1 reel2 reel3\n1 0 0 0\n2 1 1 1\n3 -1 -1 -1\n4 1 0 -1\n5 -1 0 1\n");
    }

    void WriteBasic(const std::string& settings) { Write("Basic", "key val\nIsMultiLine true\n" + settings); }

    // One strip for each reel, or one for all. Every stop is as likely as the others.
    void WriteReels(const std::vector<std::string>& strips, int reels) {
        std::vector<std::string> rows{"id"};
        for (int reel = 1; reel <= reels; ++reel) {
            const std::string number = std::to_string(reel);
            rows[0] += " reel" + number;
            for (const char* column : {"prob", "luckyProb", "unluckyProb", "smallgameProb"})
                rows[0] += " " + (column + number);
            std::istringstream strip(strips[strips.size() == 1 ? 0 : reel - 1]);
            std::string symbol;
            for (std::size_t row = 1; strip >> symbol; ++row) {
                if (row == rows.size())
                    rows.push_back(std::to_string(row));
                rows[row] += " " + symbol + " 1 1 1 1";
            }
        }
        std::string text;
        for (const std::string& row : rows)
            text += row + "\n";
        Write("Reel", text);
    }

    // A machine whose stops are listed for each outcome.
    void WritePrepared(const std::string& settings) {
        WriteBasic("ReelCount 3\n" + settings);
        WriteReels({"Seven Bar Blank Blank Blank Blank"}, 3);
        Write("PayoutDist", "id reward overallHit freeSpinOverallHit\n1 14 0.2 1\n2 4 0.3 0\n");
        Write("LuckyPayoutDist", "id reward overallHit freeSpinOverallHit\n1 14 0.2 0\n2 4 0.3 1\n");
        Write("NearHitDist", "id reward overallHit\n1 10 0.25\n");
        Write("LuckyNearHitDist", "id reward overallHit\n1 10 0.25\n");
        Write(
            "RewardResult",
            "payoutId nearHitId payoutReward nearHitReward reel1 reel2 reel3\n"
            "1 0 14 0 0 0 0\n2 0 4 0 2 1 0\n0 1 0 10 0 0 5\n0 1 0 10 5 0 0\n2 0 4 0 0 1 2\n");
    }

    // Nine cells with the rows of a square as lines.
    void WriteGrid(const std::string& settings, const std::string& strip) {
        WriteBasic("ReelCount 9\nMultiLineMethod SymbolProb\nIsMultiRowMachine true\n" + settings);
        WriteReels({strip}, 9);
        // Here a 1 marks a cell that belongs to the line.
        Write(
            "Payline",
            "id reel1 reel2 reel3 reel4 reel5 reel6 reel7 reel8 reel9\n"
            "1 1 1 1 0 0 0 0 0 0\n2 0 0 0 1 1 1 0 0 0\n3 0 0 0 0 0 0 1 1 1\n");
    }

    void WriteFiveReels(const std::string& settings, const std::vector<std::string>& strips) {
        WriteBasic("ReelCount 5\n" + settings);
        WriteReels(strips, 5);
        Write("Payline", "id reel1 reel2 reel3 reel4 reel5\n1 0 0 0 0 0\n2 -1 0 1 0 -1\n");
    }

    // Replaces the machine of an earlier call, so references into that one end here. Input and
    // Spin need an open machine.
    CoreMachine& Open() { return machine.emplace("Test", records); }
    std::shared_ptr<CoreSpinInput> Input() const {
        return std::make_shared<CoreSpinInput>(100, machine->Config().BasicConfig.ReelCount);
    }
    std::shared_ptr<CoreSpinResult> Spin() { return machine->Spin(Input()); }

    // How many draws of the machine's generator a spin takes.
    int CountDraws(const std::shared_ptr<CoreSpinInput>& input) {
        // Repeats the draws from the seed before the spin until the value that the spin left in
        // the records comes up. A result of 1000 means that it was not reached.
        LCG generator(records.seed);
        machine->Spin(input);
        int draws = 0;
        for (; generator.LastValue() != records.seed && draws < 1000; ++draws)
            generator.NextUInt();
        return draws;
    }

    // Stands before the machine that is built with it, and so is destroyed after it.
    TrialRecords records;
    std::optional<CoreMachine> machine;
};

int CountOf(const CoreSpinResult& result, const std::string& symbol) {
    return static_cast<int>(std::ranges::count_if(
        result.FinalSymbolList, [&](const auto& shown) { return shown.Data->name == symbol; }));
}

// --- what lines show

TEST_F(MultiLines, PayEachLineByItself) {
    WritePrepared("MultiLineMethod Exhaustive\n");
    const CoreMultiLineChecker& checker = *Open().MultiLineChecker();
    const struct {
        StopIndexes stops;
        SpinResultType type;
        float payout, nearHit;
    } cases[] = {
        {{0, 0, 0}, SpinResultType::Win, 14, 0}, // sevens on the line, bars above it
        {{0, 0, 5}, SpinResultType::NearHit, 0, 10},
        {{5, 0, 1}, SpinResultType::Win, 10, 0}, // from corner to corner
        {{0, 0, 3}, SpinResultType::Loss, 0, 0},
    };
    for (const auto& c : cases) {
        const CoreMultiLineCheckResult check = checker.CheckResultWithStopIndexes(c.stops);
        EXPECT_EQ(check.Type, c.type) << c.stops[2];
        EXPECT_EQ(check.PayoutReward, c.payout) << c.stops[2];
        EXPECT_EQ(check.NearHitReward, c.nearHit) << c.stops[2];
    }
    const CoreMultiLineCheckResult check = checker.CheckResultWithStopIndexes({5, 0, 1});
    EXPECT_EQ(check.LineWins[0].LineId, 4);
    EXPECT_EQ(check.LineWins[0].Stops, (StopIndexes{0, 0, 0})) << "where the line runs";
}

TEST_F(MultiLines, PayRowsOnlyOnTheirLines) {
    WritePrepared("MultiLineMethod Payline\n");
    Write("Payout", "id symbols payoutType count ratio paylines\n1 Seven All 3 10 1,2\n2 Seven Any 3 1 -\n");
    Write(
        "RewardResult",
        "payoutId nearHitId payoutReward nearHitReward reel1 reel2 reel3\n"
        "1 0 10 0 0 0 0\n2 0 1 0 1 1 1\n0 1 0 10 0 0 5\n");
    const CoreMultiLineChecker& checker = *Open().MultiLineChecker();
    // Both rows match the sevens here, but a line pays only one of them, the first.
    EXPECT_EQ(checker.CheckResultWithStopIndexes({0, 0, 0}).PayoutReward, 10);
    EXPECT_EQ(checker.CheckResultWithStopIndexes({1, 1, 1}).PayoutReward, 1) << "a later row wins the line";
}

TEST_F(MultiLines, ShowLineWinsBeforeSpecialSymbols) {
    CoreMultiLineCheckResult check;
    check.LineWins.resize(3);
    check.NextIndex();
    EXPECT_EQ(check.PayoutInfos().size(), 3u) << "there is no other pass";
    // With a list of one added, two further calls lead to it, and the size tells it from the three
    // line wins.
    check.AddPayoutInfoList({{}});
    check.NextIndex();
    check.NextIndex();
    EXPECT_EQ(check.PayoutInfos().size(), 1u);
}

TEST_F(MultiLines, LightUpTheLastReelForTheDollarRoll) {
    WritePrepared(
        "MultiLineMethod SymbolProb\nSmallGameTypes DollarRoll\nDollarRollTrigPayout 1\nDollarRollRatio 5\n"
        "DollarRollFirstPossibility 1\nLuckyDollarRollFirstPossibility 1\nDollarRollLevelUpPossibility 1-1\n"
        "LuckyDollarRollLevelUpPossibility 1-1\n");
    Write("Payout", "id symbols payoutType count ratio\n1 Seven Start 2 10\n2 Bar Start 2 4\n");
    const CoreMachine& opened = Open();
    const auto isLastLit = [&](const StopIndexes& stops) {
        return opened.MultiLineChecker()->CheckResultWithStopIndexes(stops).LineWins[0].MatchFlags[2];
    };
    // The third reel shows no seven, and the row asks for two only. The flag is set because payout
    // 1 is the one that starts the game.
    EXPECT_TRUE(isLastLit({0, 0, 3}));
    EXPECT_FALSE(isLastLit({2, 2, 4})) << "bars start nothing";
}

TEST_F(MultiLines, HypeForWhatTheFirstReelsPromise) {
    WriteFiveReels(
        "MultiLineMethod SymbolProb\nHypeEffectWinType 9,1,2\nHypeEffectMinRatio 5\n",
        {"Seven Bar Blank Star Blank Blank"});
    Write(
        "Payout",
        "id symbols payoutType count ratio\n1 Bar,Bar,Bar,Bar,Bar Ordered 5 50\n2 Star UnOrdered 3 4\n"
        "3 Seven Start 2 6\n");
    const CoreMachine& opened = Open();
    const auto hype = [&](const StopIndexes& stops, int reel) {
        CoreSpinResult result(SpinResultType::Loss, opened, std::make_shared<CoreSpinInput>(100, 5));
        result.SetStopIndexes(stops);
        return opened.BaseChecker().ShouldHype(result, reel) ? result.HypeMatchID : -1;
    };
    EXPECT_EQ(hype({1, 1, 1, 5, 5}, 4), 1) << "three bars of five";
    // The second line has the offsets -1 0 1 0 -1, so the stops 2 1 0 all lead to the Bar at stop
    // 1.
    EXPECT_EQ(hype({2, 1, 0, 5, 5}, 4), 1) << "on the second line";
    EXPECT_EQ(hype({1, 1, 5, 1, 1}, 4), -1);
    EXPECT_EQ(hype({2, 4, 5, 5, 5}, 4), 2) << "two stars of three, anywhere";
    EXPECT_EQ(hype({0, 0, 5, 5, 5}, 4), 3) << "the first reels pay enough";
    EXPECT_EQ(hype({0, 0, 5, 5, 5}, 1), -1) << "one reel doesn't";
}

// --- prepared stops

// Saved seeds go on in any build, so a spin must take its draws in this order.
TEST_F(MultiLines, DrawOutcomeAndStopsInTurn) {
    WritePrepared("MultiLineMethod Exhaustive\n");
    Open();
    // In the order of the sheet, since the draw picks by position.
    const std::vector<StopIndexes> nearHits{{0, 0, 5}, {5, 0, 0}}, bars{{2, 1, 0}, {0, 1, 2}};
    std::map<SpinResultType, int> kinds;
    LCG generator(records.seed);
    for (int i = 0; i < 60; ++i) {
        const float kind = generator.NextFloat();
        const float row = generator.NextFloat(); // losses draw a near hit, since all stops show one
        // Wins have odds of 0.2 + 0.3 = 0.5. The second number is scaled to that sum: 0.3 gives
        // 0.15 and picks payout 1, while 0.5 gives 0.25 and picks payout 2.
        const std::vector<StopIndexes> stops = kind >= 0.5f ? nearHits
            : row * 0.5f < 0.2f                             ? std::vector{StopIndexes{0, 0, 0}}
                                                            : bars;
        // Takes a draw even for payout 1, which has just one set of stops to choose from.
        const StopIndexes expected = stops[generator.NextInt() % stops.size()];
        const auto result = Spin();
        EXPECT_EQ(result->Stops, expected);
        EXPECT_EQ(result->Type, kind < 0.5f ? SpinResultType::Win : SpinResultType::NearHit);
        // Equal seeds prove that the spin took exactly these three draws, so the next one can be
        // foretold too.
        ASSERT_EQ(records.seed, generator.LastValue());
        ++kinds[result->Type];
    }
    EXPECT_EQ(kinds.size(), 2u);
}

TEST_F(MultiLines, WinFreeSpinsByTheirOwnOdds) {
    WritePrepared("MultiLineMethod Exhaustive\nSmallGameTypes FreeSpin\n");
    Open();
    const auto spin = [&](float hit, CoreLuckyMode mode) {
        RTPCtrlManager::Instance().FixMode(mode);
        const auto input = Input();
        // The hit rate of the free spins replaces the odds of the normal spin: 0 never wins and 1
        // does each time.
        input->FreeSpinData =
            std::make_shared<CoreFreeSpinData>(std::vector<float>{hit}, std::vector<float>(), 0);
        return machine->Spin(input)->GetPayoutId();
    };
    for (int i = 0; i < 20; ++i) {
        EXPECT_EQ(spin(0, CoreLuckyMode::Normal), 0);
        EXPECT_EQ(spin(1, CoreLuckyMode::Normal), 1);
        // There is no unlucky sheet, so the normal one decides and gives payout 1. The lucky sheet
        // has its free spin odds on payout 2.
        EXPECT_EQ(spin(1, CoreLuckyMode::Unlucky), 1);
        EXPECT_EQ(spin(1, CoreLuckyMode::LongLucky), 2);
    }
}

TEST_F(MultiLines, RefuseOutcomesWithoutStops) {
    WritePrepared("MultiLineMethod Exhaustive\n");
    // No prepared stops belong to near hit 2, so drawing it would find nothing. The machine is
    // refused when it opens.
    Write("NearHitDist", "id reward overallHit\n1 10 0.2\n2 4 0.05\n");
    EXPECT_THROW(Open(), std::runtime_error);
}

// --- reels with their own odds

TEST_F(MultiLines, ForceARowOntoALine) {
    const std::string force =
        "ForceWinPayoutId 1\nForceWinThresholdForNormal 3\nForceWinThresholdForLucky 3\n";
    const std::string strip = "Seven Bar Star Blank Blank Blank Blank Blank Blank Blank";
    // Counts the spins between two wins of the row. With a threshold of 3 there may be two without
    // it before the third is forced. In 90 spins this happens often enough to see more than one
    // line.
    const auto longestWait = [&] {
        std::set<int> lines;
        int longest = 0, wait = 0;
        for (int i = 0; i < 90; ++i) {
            const auto result = Spin();
            wait = result->HasPayout(1) ? 0 : wait + 1;
            longest = std::max(longest, wait);
            for (const MultiLineMatchInfo& line : result->MultiLineCheckResult->LineWins)
                lines.insert(line.LineId);
        }
        EXPECT_GT(lines.size(), 1u);
        return longest;
    };
    WriteFiveReels("MultiLineMethod SymbolProb\n" + force, {strip});
    Write("Payout", "id symbols payoutType count ratio\n1 Seven,Seven,Bar,@,Seven Ordered 5 50\n");
    Open();
    EXPECT_EQ(longestWait(), 2);

    // The second half begins with new singletons, so that nothing they kept from the five reels
    // carries over to the grid.
    Singletons::Reset();
    WriteGrid(force, strip);
    Write("Payout", "id symbols payoutType count ratio\n1 Seven All 3 50\n");
    world.content.SetReader(ReadFrom(files));
    Open();
    EXPECT_EQ(longestWait(), 2);
}

// A row that counts anywhere in the windows must not move away from them.
TEST_F(MultiLines, ForceScatteredSymbols) {
    WriteFiveReels(
        "MultiLineMethod SymbolProb\nForceWinPayoutId 1\nForceWinThresholdForNormal 2\n",
        {"Star Blank Blank Blank Blank Blank Blank Blank"});
    // All five windows must show the star. Each does so at 3 of 8 stops, so by chance it happens
    // in less than one spin of a hundred, and nearly all of these wins are forced.
    Write("Payout", "id symbols payoutType count ratio\n1 Star UnOrdered 5 50\n");
    Open();
    for (int i = 0; i < 40; ++i)
        EXPECT_TRUE(Spin()->HasPayout(1) || Spin()->HasPayout(1)) << "at the latest with the second spin";
}

TEST_F(MultiLines, DrawAgainWhatShowsAJackpotByChance) {
    const std::string jackpot = "IsJackpot true\nJackpotMinBet 100\n";
    // Any stops show the jackpot, so drawing again cannot get rid of it and the limit on the
    // attempts can be counted: 5 reels * 4 = 20. The spin must then accept the jackpot instead of
    // trying for ever.
    WriteFiveReels("MultiLineMethod SymbolProb\n" + jackpot, {"Seven Seven Seven"});
    Write("Payout", "id symbols payoutType count ratio jackpotType\n1 Seven Start 3 50 Mega\n");
    Open();
    EXPECT_EQ(CountDraws(Input()), 20) << "three more times";
    EXPECT_TRUE(machine->SpinResult()->IsJackpotWin);
    EXPECT_EQ(machine->SpinResult()->JackpotWinType, "MegaJackpot");

    WriteGrid(jackpot, "Seven Seven Seven");
    world.content.SetReader(ReadFrom(files));
    Open();
    EXPECT_EQ(CountDraws(Input()), 9) << "single cells stay";
    EXPECT_TRUE(machine->SpinResult()->IsJackpotWin);
}

TEST_F(MultiLines, PayAScreenFullOfBonusBets) {
    // The first ratio has a weight of 0, so each chip gets 5: nine cells * 5 * the bet of 100
    // makes 4500.
    const std::string respins = "SmallGameTypes NinelineReSpin\nBonusBetRatio 2,5\nBonusBetRatioProb 0,3\n";
    WriteGrid(respins + "FormulaRatio 0\n", "Chip Chip Chip");
    Open();
    EXPECT_EQ(CountDraws(Input()), 18) << "a stop and a ratio for each cell";
    EXPECT_EQ(machine->SpinResult()->Type, SpinResultType::Win);
    EXPECT_EQ(machine->SpinResult()->WinAmount, 4500u);

    WriteReels(
        {"Chip Chip Chip",
         "Bar Bar Bar",
         "Chip Chip Chip",
         "Chip Chip Chip",
         "Chip Chip Chip",
         "Chip Chip Chip",
         "Chip Chip Chip",
         "Chip Chip Chip",
         "Chip Chip Chip"},
        9);
    world.content.SetReader(ReadFrom(files));
    Open();
    EXPECT_EQ(Spin()->WinAmount, 0u) << "one cell is another";

    // Other than the 0 used before, this formula holds a name that can't be worked out.
    WriteGrid(respins + "FormulaRatio {0}*-2+x\n", "Chip Chip Chip");
    world.content.SetReader(ReadFrom(files));
    EXPECT_THROW(Open(), std::runtime_error) << "it would fail in the middle of the game";
}

// --- cells that are drawn

TEST_F(MultiLines, FillWholeReelsWithBonusSymbols) {
    WriteFiveReels(
        "MultiLineMethod SmallGame\nSmallGameTypes DeluxeVegas\nNormalTrigFreeSpinProb 0,0,1\n"
        "LuckyTrigFreeSpinProb 0,0,0,0,0,0,0,1\nBonusBetRatios 7\nNormalBonusBetRatioProb 1\n"
        "LuckyBonusBetRatioProb 1\n",
        {"Star Star Star", "Chip Foam Bar", "Chip Foam Bar", "Chip Foam Bar", "Chip Foam Bar"});
    Open();
    for (int i = 0; i < 20; ++i) {
        const auto result = Spin();
        // The only weight stands at position 2, so two reels in all are full: the first by its
        // strip and one more that gets filled, 2 * 3 = 6.
        EXPECT_EQ(CountOf(*result, "Star"), 6) << "one reel has them already";
        EXPECT_EQ(result->CollectDataList.size(), 3u);
        EXPECT_EQ(result->MultiLineCheckResult->PayoutReward, 0);
    }
    const auto respin = Input();
    respin->IsRespin = true;
    const auto result = machine->Spin(respin);
    EXPECT_EQ(CountOf(*result, "Chip"), 0);
    // One of the four other reels is filled with stars. The three that are left show a Chip and a
    // Foam each: 3 * 2 = 6.
    EXPECT_EQ(CountOf(*result, "Wild"), 6) << "what volatile symbols and bonus bets become";
    for (const CoreSymbol& symbol : result->FinalSymbolList)
        EXPECT_TRUE(symbol.Data->name != "Wild" || symbol.BetRatio == 7);

    respin->ReelFixedSymbols = {result->ReelSymbolList[0][0]};
    EXPECT_EQ(CountOf(*machine->Spin(respin), "Star"), 3) << "while symbols are held no reel fills";
    RTPCtrlManager::Instance().FixMode(CoreLuckyMode::LongLucky);
    // The lucky weights ask for seven reels, and the number is cut down to the five there are: 5 *
    // 3 = 15.
    EXPECT_EQ(CountOf(*Spin(), "Star"), 15) << "there are no more than five reels";
}

TEST_F(MultiLines, WinJackpotsWithEnoughSpecialSymbols) {
    using enum JackpotPoolType;
    const struct {
        int count;
        JackpotPoolType pool;
        float ratio;
        std::vector<WinType> tiers;
    } cases[] = {
        {3, None, 0, {WinType::None}},
        {4, None, 1, {WinType::None, WinType::Normal}},
        {5, Big, 0, {WinType::None, WinType::Jackpot}},
        {8, Colossal, 0, {WinType::None, WinType::Jackpot}},
        {9, Incredible, 0, {WinType::None, WinType::Jackpot}},
        {15, Incredible, 0, {WinType::None, WinType::Jackpot}},
    };
    // Fixes where larger wins begin, so that the ratio of 1 for four pearls counts as a normal
    // win.
    files["Excels/Core/CoreSetting_Misc.tsv"] =
        "key\tval\nBigWinThreshold\t10\nMegaWinThreshold\t20\nEpicWinThreshold\t50\nIncredibleWinThreshold\t100\n";
    for (const auto& c : cases) {
        SCOPED_TRACE(c.count);
        std::vector<std::string> strips; // of three stops: all of them are always to be seen
        for (int reel = 0; reel < 5; ++reel) {
            std::string strip;
            // Fills the screen row by row. With 8 pearls the first row gets five and the second
            // three.
            for (int row = 0; row < 3; ++row)
                strip += row * 5 + reel < c.count ? "Pearl " : "Blank ";
            strips.push_back(strip);
        }
        WriteFiveReels("MultiLineMethod ReelSymbolListProb\nSwitchSymbolNames Star\n", strips);
        world.content.SetReader(ReadFrom(files));
        Open();
        const auto result = Spin();
        EXPECT_EQ(result->JackpotPoolType, c.pool);
        EXPECT_EQ(result->IsJackpotWin, c.count >= 5);
        EXPECT_EQ(result->WinRatio, c.ratio);
        // The first tier is that of the lines, which win nothing here. The special symbols add a
        // second one if there are enough of them.
        EXPECT_EQ(result->MultiLineCheckResult->WinTypes, c.tiers);
        result->MultiLineCheckResult->NextIndex();
        EXPECT_EQ(result->MultiLineCheckResult->PayoutInfos().size(), c.count >= 4 ? 1u : 0u);

        const auto respin = Input();
        respin->IsRespin = true;
        EXPECT_FALSE(machine->Spin(respin)->IsJackpotWin) << "the jackpot waits for the end of the respins";
    }
}

TEST_F(MultiLines, ShowOneBonusOnAReelOfVolatileSymbols) {
    WriteFiveReels("MultiLineMethod ReelSymbolListProb\nSwitchSymbolNames Star\n", {"Tide Tide Blank"});
    Open();
    const auto input = Input();
    input->MultiFixWildSpinData = std::make_shared<CoreMultiFixWildSpinData>();
    // A stop of -1 leaves the reel free, so only the first and the last are held.
    input->MultiFixWildSpinData->HeldStops = {2, -1, -1, -1, 2};
    // Three draws for each of five reels. If held reels skipped theirs, the draws of the others
    // would shift.
    EXPECT_EQ(CountDraws(input), 15) << "held reels take their draws too";
    const auto& result = machine->SpinResult();
    EXPECT_EQ(result->Stops[0], 2);
    EXPECT_EQ(result->Stops[4], 2);
    // Each reel shows two volatile symbols at any stop. One becomes the bonus and the other a
    // pearl, so there are five of each.
    EXPECT_EQ(CountOf(*result, "Star"), 5);
    EXPECT_EQ(CountOf(*result, "Pearl"), 5);

    // The same machine without SwitchSymbolNames.
    Write("Basic", "key val\nIsMultiLine true\nReelCount 5\nMultiLineMethod ReelSymbolListProb\n");
    world.content.SetReader(ReadFrom(files));
    EXPECT_THROW(Open(), std::runtime_error) << "volatile symbols need something to turn into";
}

} // namespace
