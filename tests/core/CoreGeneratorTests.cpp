/*
 * Spins small machines made of text sheets and checks that the symbols, the payout row and the
 * amount agree with what was drawn. A test replaces the sheets it cares about, calls Open() to
 * build the machine and then spins, with free spin or held reel data added to the input where
 * needed. The machine and the fixture share one set of records, whose seed moves on with the
 * spins. Some tests compare exact draws, while others count many spins and allow a margin around
 * the expected number.
 */
#include "core/features/RTPCtrlManager.h"
#include "core/spin/CoreMachine.h"
#include "tests/core/TestWorkbook.h"
#include "utility/RandomUtility.h"

#include <gtest/gtest.h>

#include <set>

namespace {

// Machines with one line. Blanks and symbols take turns on their strips.
struct CoreGenerators : testing::Test, TestWorkbook {
    // Sets up sheets that suit most tests, and a test writes over those it wants different. The
    // only payout row has an overallHit of 0 and a freeSpinOverallHit of 1, so ordinary spins
    // don't win by chance but free spins can.
    CoreGenerators() {
        Write("Basic", std::string(kBasic) + "ReelCount 3\n");
        Write(
            "Symbol",
            "name symbolType artAsset multiplier jackpotCount slideType\n"
            "Blank Blank - - - -\nSeven Seven - - - -\nBar Bar - - - -\nBell Jackpot - - 1 -\n"
            "Bells Jackpot - - 2 -\nStar Bonus - - - -\nWild Wild - 2 - -\nGhost BonusWild - 1 - -\n"
            "Cherry Cherry - - - -\n");
        // Stops count from 0 and ids from 1, so the row with id 5 is stop 4. Symbols therefore lie
        // on even stops and blanks on odd ones, and stop 0 is a Wild on all three reels. Several
        // tests rely on these positions.
        Write(
            "Reel",
            "id reel1 reel2 reel3\n"
            "1 Wild Wild Wild\n2 Blank Blank Blank\n3 Seven Seven Seven\n4 Blank Blank Blank\n"
            "5 Star Bar Star\n6 Blank Blank Blank\n7 Bell Bells Bell\n8 Blank Blank Blank\n"
            "9 Bar Star Bar\n10 Blank Blank Blank\n11 Bells Bell Bells\n12 Blank Blank Blank\n"
            "13 Ghost Bar Seven\n14 Blank Blank Blank\n15 Cherry Ghost Cherry\n16 Blank Blank Blank\n"
            "17 Star Cherry Ghost\n18 Blank Blank Blank\n");
        Write("Payout", std::string(kPayout) + "1 Seven All 3 10 0 1 -\n");
        Write("NearHit", "id symbols payoutType count overallHit\n1 Seven All 3 0.2\n");
    }

    // Call this after the last Write() and before Spin(), Input() or At(), which use the machine.
    // Payout and NearHit are copied to their Lucky sheets, so a test that changes the odds needs
    // to write them once for both.
    CoreMachine& Open() {
        for (const char* sheet : {"Payout", "NearHit"}) {
            files["Excels/Machine/Test_Lucky" + std::string(sheet) + ".tsv"] =
                files["Excels/Machine/Test_" + std::string(sheet) + ".tsv"];
        }
        return machine.emplace("Test", records);
    }

    std::shared_ptr<CoreSpinInput> Input() const {
        // The bet is 100, so a row with ratio 10 pays 1000 before multipliers.
        return std::make_shared<CoreSpinInput>(100, machine->Config().BasicConfig.ReelCount);
    }
    std::shared_ptr<CoreSpinResult> Spin() { return machine->Spin(Input()); }

    // A symbol as it lies on a reel.
    CoreSymbol At(int reel, int stop) const {
        return machine->Config().ReelConfig.CreateCoreSymbol(reel, stop);
    }

    static constexpr const char* kBasic = "key val\nMultiLineMethod Exhaustive\nNearHitProbs 0.2,0.3,0.5\n";
    static constexpr const char* kPayout =
        "id symbols payoutType count ratio overallHit freeSpinOverallHit jackpotCount\n";

    // Declared before the machine, which is built on it, so that it is destroyed after it. Tests
    // read the current seed from here and set it here.
    TrialRecords records;
    // Empty until Open(), because the sheets have to be complete before a machine can be built
    // from them.
    std::optional<CoreMachine> machine;
};

// Counts by name among the symbols in SymbolList, so Bell and Bells are told apart although both
// are of type Jackpot.
int CountOf(const CoreSpinResult& result, const std::string& symbol) {
    return static_cast<int>(std::ranges::count_if(
        result.SymbolList, [&](const auto& shown) { return shown.Data->name == symbol; }));
}

TEST_F(CoreGenerators, ShowExactlyTheRowThatWasDrawn) {
    // The ten rows overlap on purpose: three Sevens, for example, would suit row 2 as well as the
    // Any rows 7 and 9. Rows 3 and 4 name the same symbols and differ in jackpotCount. With Bell
    // as 1 and Bells as 2, three of them make 5 as 1+2+2 and 4 as 1+1+2.
    Write(
        "Payout",
        "id symbols payoutType count ratio overallHit jackpotCount reel1Wild reel2Wild reel3Wild\n"
        "1 Wild,Wild,Wild Ordered 3 90 0.05 - - - -\n"
        "2 Seven All 3 50 0.05 - 0.3 0.3 0.3\n"
        "3 Bell,Bells Any 3 40 0.05 5 - - -\n"
        "4 Bell,Bells Any 3 30 0.05 4 - - -\n"
        "5 Seven,Bar,Bar OrderedWild 3 20 0.05 - 0.3 0.3 0.3\n"
        "6 Star UnOrdered 3 15 0.05 - - - -\n"
        "7 Bar,Seven Any 3 10 0.05 - 0.2 0.2 0.2\n"
        "8 Star UnOrdered 2 5 0.05 - - - -\n"
        "9 Bar,Seven Any 2 2 0.05 - - - -\n"
        "10 Bell,Bells Any 1 1 0.05 - - - -\n");
    // No payout row names Cherry, so this near hit has a symbol of its own.
    Write("NearHit", "id symbols payoutType count overallHit\n1 Cherry All 3 0.2\n");
    Open();
    std::map<int, int> wins;
    std::map<SpinResultType, int> kinds;
    for (int i = 0; i < 4000; ++i) {
        const auto result = Spin();
        ++kinds[result->Type];
        // Row must equal the drawn PimData on each spin, not just on wins. A picture that happened
        // to suit a better row would fail here.
        ASSERT_EQ(result->Row, result->PimData) << result->ToString();
        ASSERT_EQ(result->WinAmount > 0, result->Type == SpinResultType::Win) << result->ToString();
        if (result->Type == SpinResultType::Win)
            ++wins[result->GetPayoutId()];
    }
    EXPECT_EQ(wins.size(), 10u);
    // Each row has a chance of 0.05, which makes 200 of 4000 spins. The margin of 60 is more than
    // four standard deviations (about 14), so a failure hints at wrong odds rather than bad luck.
    for (const auto& [row, count] : wins)
        EXPECT_NEAR(count, 200, 60) << row;
    // 0.2 of 4000 spins is 800. Wins take 0.5, and the remaining 0.3 are losses.
    EXPECT_NEAR(kinds[SpinResultType::NearHit], 800, 120);
}

// Saved seeds go on in any build, so a spin must take its draws in this order.
TEST_F(CoreGenerators, DrawKindRowAndReelsInTurn) {
    Write(
        "Payout",
        "id symbols payoutType count ratio overallHit\n"
        "1 Star,Bar,Star Ordered 3 10 0.5\n2 Bar,Star,Bar Ordered 3 5 0.5\n");
    Write("NearHit", "id symbols payoutType count overallHit\n1 Seven All 3 0\n");
    Open();
    // The stops that suit each row, by reel. Star lies on reel 1 at ids 5 and 17, hence stops 4
    // and 16. Bar lies on reel 2 at ids 5 and 13, and Star on reel 3 at id 5 alone. The second row
    // fits only id 9 on all three reels.
    const std::vector<std::vector<int>> stops[] = {{{4, 16}, {4, 12}, {4}}, {{8}, {8}, {8}}};
    // Starts from the same seed as the machine, so both run through the same numbers.
    LCG generator(records.seed);
    for (int i = 0; i < 20; ++i) {
        generator.NextFloat(); // always a win
        // Both rows have a chance of 0.5, so a draw of exactly 0.5 already belongs to the second
        // row.
        const bool isSecond = generator.NextFloat() >= 0.5f;
        StopIndexes expected;
        for (const std::vector<int>& reel : stops[isSecond])
            expected.push_back(reel[generator.NextInt() % reel.size()]);
        EXPECT_EQ(Spin()->Stops, expected);
        // Equal seeds prove that the spin took exactly five draws: kind, row and three reels. One
        // more or one less would show here even if the stops agreed.
        ASSERT_EQ(records.seed, generator.LastValue());
    }
}

TEST_F(CoreGenerators, PayWhatTheyShowWhereNoStopSuitsTheRow) {
    // Nothing is a symbol that lies on no reel, so the middle reel has no stop for row 1. Row 2
    // pays for a single Wild.
    Write(
        "Payout",
        "id symbols payoutType count ratio overallHit\n"
        "1 Bar,Nothing,Bar Ordered 3 90 0.5\n2 Wild Any 1 4 0.5\n");
    Write(
        "Symbol",
        "name symbolType artAsset multiplier\nBlank Blank - -\nSeven Seven - -\nBar Bar - -\nBell Jackpot - -\n"
        "Bells Jackpot - -\nStar Bonus - -\nWild Wild - 1\nGhost BonusWild - 1\nCherry Cherry - -\n"
        "Nothing Bar - -\n");
    Open();
    int wins = 0;
    for (int i = 0; i < 100; ++i) {
        const auto result = Spin();
        EXPECT_EQ(result->GetPayoutId(), 2) << result->ToString();
        // The bet of 100 times ratio 4 of row 2. Wild has a multiplier of 1 on this sheet, so it
        // adds nothing.
        EXPECT_EQ(result->WinAmount, 400u);
        // PimData is the row that was drawn and GetPayoutId() the one that is paid. The checks
        // below concern spins that drew row 1 but were paid as row 2.
        if (result->PimData->Data->id == 2)
            continue;
        ++wins;
        // The first reel plays no part in the win of the single Wild, so it stays dark.
        EXPECT_FALSE(result->WinSymbolFlagsList[0][1]);
        EXPECT_TRUE(result->WinSymbolFlagsList[1][1]) << "the wild on the first stop is lit up";
    }
    EXPECT_GT(wins, 0);
}

TEST_F(CoreGenerators, ForceARowThatStayedAwayForLong) {
    Write(
        "Basic",
        std::string(kBasic) +
            "ReelCount 3\nForceWinPayoutId 1\nForceWinThresholdForNormal 5\nForceWinThresholdForLucky 2\n");
    // Row 1 has a chance of 0, so it can only come up by force.
    Write("Payout", "id symbols payoutType count ratio overallHit\n1 Seven All 3 10 0\n2 Bar All 3 5 0.3\n");
    Open();
    // Counts the spins up to and including the forced one.
    const auto spinsUntilForced = [&] {
        int spins = 1;
        while (Spin()->GetPayoutId() != 1)
            ++spins;
        return spins;
    };
    EXPECT_EQ(spinsUntilForced(), 5);
    // The same number again shows that the count starts afresh after a forced win.
    EXPECT_EQ(spinsUntilForced(), 5);
    // From here the threshold for lucky modes applies, which is 2 instead of 5.
    RTPCtrlManager::Instance().FixMode(CoreLuckyMode::LongLucky);
    EXPECT_EQ(spinsUntilForced(), 2);
}

// The amount holds the multiplier, the ratio stays that of the row.
TEST_F(CoreGenerators, LetCherriesMultiplyTheNextWin) {
    // The two rows share the whole chance and the near hit has none, so every spin wins and the
    // factor is used up on the very next spin.
    Write(
        "Payout",
        "id symbols payoutType count ratio overallHit\n1 Cherry,Cherry,Bar Ordered 3 10 0.5\n2 Bar All 3 5 0.5\n");
    Write("NearHit", "id symbols payoutType count overallHit\n1 Seven All 3 0\n");
    Open();
    std::uint64_t factor = 1;
    std::set<std::uint64_t> amounts;
    for (int i = 0; i < 50; ++i) {
        const auto result = Spin();
        const bool hasCherries = result->GetPayoutId() == 1;
        EXPECT_EQ(result->WinRatio, hasCherries ? 10 : 5);
        EXPECT_EQ(result->WinAmount, (hasCherries ? 1000u : 500u) * factor);
        // The factor is set anew and doesn't build up: cherries after cherries pay 1000 * 2 =
        // 2000, and the win after them is doubled again, not multiplied by 4.
        factor = hasCherries ? 2 : 1;
        amounts.insert(result->WinAmount);
    }
    EXPECT_EQ(amounts, (std::set<std::uint64_t>{500, 1000, 2000}));
}

TEST_F(CoreGenerators, ShowAWildOnAFourthReel) {
    Write("Basic", std::string(kBasic) + "ReelCount 4\n");
    Write(
        "Symbol",
        "name symbolType artAsset multiplier\nBlank Blank - -\nSeven Seven - -\nBar Bar - -\n"
        "Double Wild - 2\nTriple Wild - 3\n");
    Write(
        "Reel",
        "id reel1 reel2 reel3 reel4\n1 Seven Bar Seven Double\n2 Blank Blank Blank Blank\n"
        "3 Bar Seven Bar Triple\n4 Blank Blank Blank Blank\n5 Seven Seven Bar Bar\n6 Blank Blank Blank Blank\n");
    // The shares 0.25 and 0.75 add up to 1, so a win has a wild on the fourth reel each time,
    // never the Bar that also lies there.
    Write(
        "Payout", "id symbols payoutType count ratio overallHit reel4Wild\n1 Seven All 3 10 0.5 0.25,0.75\n");
    Open();
    std::map<std::string, int> shown;
    for (int i = 0; i < 2000; ++i) {
        const auto result = Spin();
        if (result->Type != SpinResultType::Win)
            continue;
        const std::string& extra = result->SymbolList[3].Data->name;
        // 100 * 10 = 1000 for three Sevens, times 3 for Triple or 2 for Double.
        EXPECT_EQ(result->WinAmount, extra == "Triple" ? 3000u : 2000u);
        EXPECT_TRUE(result->MatchFlags[3]);
        ++shown[extra];
    }
    // Half of 2000 spins win. A quarter of those 1000 show Double, the rest Triple.
    EXPECT_NEAR(shown["Double"], 250, 60);
    EXPECT_NEAR(shown["Triple"], 750, 100);
}

TEST_F(CoreGenerators, SlideOntoTheRow) {
    Write("Basic", std::string(kBasic) + "ReelCount 3\nHasSlide true\n");
    Write(
        "Symbol", "name symbolType artAsset slideType\nBlank Blank - -\nSeven Seven - -\nFly Bar - UpDown\n");
    Write(
        "Reel",
        "id reel1 reel2 reel3\n1 Seven Seven Seven\n2 Blank Blank Blank\n3 Fly Fly Fly\n4 Blank Blank Blank\n"
        "5 Seven Seven Seven\n6 Blank Blank Blank\n");
    // The slide columns hold the chance that a reel gets its symbol by sliding: 1 for the first
    // reel, 0 for the second and 0.5 for the third.
    Write(
        "Payout",
        "id symbols payoutType count ratio overallHit slide1 slide2 slide3\n1 Fly All 3 10 0.5 1 0 0.5\n");
    Open();
    std::map<int, int> offsets;
    for (int i = 0; i < 400; ++i) {
        const auto result = Spin();
        for (int reel = 0; reel < 3; ++reel) {
            // SymbolList is where the reel halts and FinalSymbolList where it ends after the
            // slide. On a win a reel that halts beside Fly must have an offset, and one that halts
            // on it must have none.
            const bool halts = result->SymbolList[reel].Data->name != "Fly";
            const bool ends = result->FinalSymbolList[reel].Data->name == "Fly";
            if (result->Type == SpinResultType::Win) {
                EXPECT_TRUE(ends) << result->ToString();
                EXPECT_EQ(halts, result->SlideOffsetList[reel] != 0);
            }
        }
        if (result->Type == SpinResultType::Win) {
            EXPECT_NE(result->SlideOffsetList[0], 0) << "always";
            EXPECT_EQ(result->SlideOffsetList[1], 0) << "never";
            ++offsets[result->SlideOffsetList[2]];
        }
    }
    // The third reel shows no offset and one in each direction, which makes three different
    // values.
    EXPECT_EQ(offsets.size(), 3u) << "sometimes, and both ways";
}

// Where wilds stand beside the line is left to chance that no seed repeats.
TEST_F(CoreGenerators, PlaceWildsWithoutTheMachinesDraws) {
    Write(
        "Symbol",
        "name symbolType artAsset multiplier\nBlank Blank - -\nBar Bar - -\nStar Bonus - -\nWild Wild - 1\n"
        "Joker WildCherry - 1\n");
    Write(
        "Reel",
        "id reel1 reel2 reel3\n1 Star Star Star\n2 Wild Wild Wild\n3 Blank Blank Blank\n4 Bar Bar Bar\n"
        "5 Blank Blank Blank\n6 Joker Joker Joker\n7 Blank Blank Blank\n8 Bar Bar Bar\n9 Blank Blank Blank\n");
    const std::string columns =
        "id symbols payoutType count ratio overallHit wildOnPaylinePossibility wildCherryOutPayLineHelp\n";
    Write("Payout", columns + "1 Star UnOrdered 3 10 0.5 0.5 -\n2 Joker AnyUnOrdered 1 2 0.5 0.5 true\n");
    Write("NearHit", "id symbols payoutType count overallHit\n1 Star UnOrdered 3 0\n");
    Open();
    std::set<std::string> pictures[2];
    for (std::uint32_t start = 0; start < 100; ++start) {
        // Collects the seeds left behind by two spins that start alike and differ only in the
        // other random source.
        std::set<std::uint32_t> ends;
        for (const std::uint32_t chance : {1, 2}) {
            RandomUtility::SeedAllOthers(chance * 1000 + start);
            // The largest start, 99 * 40,000,000, is 3,960,000,000 and still fits into 32 bits, so
            // the seeds are spread out without wrapping round.
            records.seed = start * 40'000'000;
            // Builds the machine anew, so that nothing carries over from the spin before. The
            // Lucky sheets are already there from Open().
            machine.emplace("Test", records);
            const auto result = Spin();
            EXPECT_EQ(result->Row, result->PimData) << result->ToString();
            pictures[result->GetPayoutId() - 1].insert(result->ToString());
            if (result->GetPayoutId() == 1)
                ends.insert(records.seed);
        }
        // The set is empty where row 2 was drawn, hence at most one and not exactly one. Two seeds
        // would mean that placing wilds had used the machine's draws.
        EXPECT_LE(ends.size(), 1u);
    }
    EXPECT_GT(pictures[0].size(), 4u);
    EXPECT_GT(pictures[1].size(), 4u);
}

// --- bonus games

TEST_F(CoreGenerators, WinFreeSpinsByTheirOwnOdds) {
    Write(
        "Basic",
        std::string(kBasic) +
            "ReelCount 3\nSmallGameTypes FreeSpin\nFreeSpinType FixCount\nFreeSpinFixCounts 8\n");
    Open();
    // The first list holds the chance to win for spin 0 and spin 1, and the last number says that
    // the game has four spins.
    const auto data = std::make_shared<CoreFreeSpinData>(std::vector{1.0f, 0.0f}, std::vector<float>(), 4);
    const auto spin = [&](int number) {
        const auto input = Input();
        input->FreeSpinData = data;
        data->RespinCount = number;
        return machine->Spin(input)->Type;
    };
    EXPECT_EQ(spin(0), SpinResultType::Win);
    EXPECT_EQ(spin(1), SpinResultType::NearHit);
    EXPECT_EQ(spin(7), SpinResultType::NearHit) << "the last chance counts for all later spins";
    // Nine wins don't fit into four spins. After both calls spin 2 has two forced wins, and each
    // win uses up one of them.
    data->InitForceWinIndexList(machine->Roller(), 9);
    data->InitForceWinIndexList(machine->Roller(), 4);
    EXPECT_EQ(spin(2), SpinResultType::Win) << "each of the four spins must win, twice";
    EXPECT_EQ(spin(2), SpinResultType::Win);
    EXPECT_EQ(spin(2), SpinResultType::NearHit);
    // Spins count from 0, so number 4 is past the four spins and has no forced win.
    EXPECT_EQ(spin(4), SpinResultType::NearHit);
}

TEST_F(CoreGenerators, EndFreeSpinsWithEnoughBonusWilds) {
    Write(
        "Basic",
        std::string(kBasic) +
            "ReelCount 3\nSmallGameTypes FreeSpin\nFreeSpinType ReachBonusWild\n"
            "FreeSpinStopSymbolNames Ghost\nFreeSpinStopCountOfBonusWild 2\n");
    Write(
        "Payout",
        "id symbols payoutType count ratio overallHit freeSpinOverallHit freeSpinStopOverallHit reel1Wild reel2Wild reel3Wild\n"
        "1 Bar Any 3 10 0 1 1 0.1,0.6 0.1,0.6 0.1,0.6\n");
    Open();
    // Every spin wins. The second list is the chance that the game ends: 0 for spin 0 and 1 for
    // spin 1.
    const auto data = std::make_shared<CoreFreeSpinData>(std::vector{1.0f}, std::vector{0.0f, 1.0f}, 0);
    std::set<int> ghosts[2];
    for (int i = 0; i < 200; ++i) {
        const auto input = Input();
        input->FreeSpinData = data;
        data->RespinCount = i % 2;
        ghosts[i % 2].insert(CountOf(*machine->Spin(input), "Ghost"));
    }
    // A spin that doesn't end the game must stay below the two Ghosts that would end it, however
    // often the wild odds call for more.
    EXPECT_EQ(ghosts[0], (std::set{0, 1})) << "the game goes on";
    EXPECT_EQ(ghosts[1], std::set{2}) << "it ends";
}

TEST_F(CoreGenerators, KeepHeldSymbols) {
    // Row 1 has odds only for one held reel and row 2 only for two, so the paid row tells which
    // column was used.
    Write(
        "Payout",
        "id symbols payoutType count ratio overallHit fix1ReelOverallHit fix2ReelOverallHit\n"
        "1 Seven All 3 10 0.1 1 -\n2 Bar All 3 5 0.1 - 1\n");
    Write(
        "NearHit",
        "id symbols payoutType count overallHit fix1ReelOverallHit fix2ReelOverallHit\n1 Seven All 3 0.2 1 1\n");
    Open();
    const auto spin = [&](int heldReels, float hit) {
        const auto input = Input();
        input->FixWildSpinData = std::make_shared<CoreFixWildSpinData>(heldReels, hit, hit);
        // Stop 0 holds a Wild on each reel of the default strips.
        for (int reel = 0; reel < heldReels; ++reel)
            input->FixedSymbols[reel] = At(reel, 0);
        const auto result = machine->Spin(input);
        for (int reel = 0; reel < heldReels; ++reel)
            EXPECT_EQ(result->Stops[reel], 0) << "the wild stays";
        return result;
    };
    for (int i = 0; i < 50; ++i) {
        EXPECT_EQ(spin(1, 1)->GetPayoutId(), 1);
        EXPECT_EQ(spin(2, 1)->GetPayoutId(), 2);
        EXPECT_EQ(spin(1, 0)->Type, SpinResultType::NearHit);
        EXPECT_EQ(spin(2, 0)->Type, SpinResultType::NearHit);
    }
    // Three Wilds complete row 1, and each doubles the amount: 100 * 10 * 2 * 2 * 2 = 8000. A hit
    // chance of 0 can't prevent it.
    EXPECT_EQ(spin(3, 0)->WinAmount, 8000u) << "no reel can move away, so the three wilds win";
}

TEST_F(CoreGenerators, LoseWithoutBonusWildsWhereTheyStartFreeSpins) {
    Write("Basic", std::string(kBasic) + "ReelCount 3\nSmallGameTypes FreeSpin\n");
    Open();
    for (int i = 0; i < 1000; ++i) {
        const auto result = Spin();
        // Checks losses alone, since near hits may show a Ghost. With a win chance of 0 and near
        // hits at 0.2, about 800 of the 1000 spins are losses.
        EXPECT_TRUE(result->Type != SpinResultType::Loss || CountOf(*result, "Ghost") == 0);
    }
}

TEST_F(CoreGenerators, CollectWhatLiesOnSymbols) {
    Write(
        "Basic",
        std::string(kBasic) +
            "ReelCount 3\nTriggerType Collect\nCollectSymbols Leaf,Acorn\nNormalCollectRate 1\n");
    Write(
        "Symbol",
        "name symbolType artAsset canApplyCollect\nBlank Blank - -\nSeven Seven - Leaf\nBar Bar - Leaf,Acorn\n"
        "Leaf Collection - -\nAcorn Collection - -\n");
    Write(
        "Reel",
        "id reel1 reel2 reel3\n1 Seven Bar Seven\n2 Blank Blank Blank\n3 Bar Seven Bar\n4 Blank Blank Blank\n");
    Open();
    std::set<std::string> seen;
    for (int i = 0; i < 200; ++i) {
        for (const CoreCollectData& item : Spin()->CollectDataList)
            seen.insert(At(item.ReelIndex, item.StopIndex).Data->name + " " + item.CollectSymbol);
    }
    // Each name pairs the symbol on the reel with the item on it. Seven can carry Leaf alone,
    // while Bar can carry both. Blank has no entry and must not turn up.
    EXPECT_EQ(seen, (std::set<std::string>{"Bar Acorn", "Bar Leaf", "Seven Leaf"}));
}

TEST_F(CoreGenerators, StoreProgressOfACollection) {
    // Starts with 8 of 10 collected at a bet of 100, which is also the key of the stored number.
    CoreCollectSpinData data(records, "Test", 8, 10, 100);
    data.AddCollectNum(0);
    EXPECT_TRUE(records.collected.empty()) << "only what has changed is stored";
    data.AddCollectNum(3);
    data.AddCollectCoins(70);
    EXPECT_TRUE(data.IsFinishCollect());
    // 8 + 3 would be 11, but the number stops at the goal of 10.
    EXPECT_EQ(records.collected[100], 10);
    EXPECT_EQ(records.collectCoins, 70u);
    data.ResetCollectNum();
    EXPECT_EQ(records.collected[100], 0);
    // Resetting the number clears the coins with it.
    EXPECT_EQ(records.collectCoins, 0u);
}

} // namespace
