/*
 * Plays small made-up machines to check the bonus games that run on a machine's own reels: free
 * spins, rewinds, held wilds and switched symbols. The fixture writes the symbol and reel tables
 * once, a test adds settings and payout rows through Open, and Spin takes the machine through one
 * spin and the check for a bonus game. Where the payout chances are 0 or 1 the outcome is certain;
 * where they lie between, the tests compare rules that hold for whatever comes up.
 */
#include "core/features/CorePlayModuleFreeSpin.h"
#include "core/features/CorePlayModuleMultiFixWild.h"
#include "core/features/CorePlayModuleSwitchSymbol.h"
#include "tests/core/TestWorkbook.h"

#include <gtest/gtest.h>

namespace {

// Bonus games that consist of the machine's own spins.
struct ReelGames : testing::Test, TestWorkbook {
    ReelGames() {
        // Spaces become tabs in the stored table. A Star gives 4 free spins and switches to Bar, a
        // Wild multiplies by 2 and gives 3 free spins, a Bell switches to Blank.
        Write(
            "Symbol",
            "name symbolType artAsset multiplier freespinTime switchSymbolNames switchSymbolProbs\n"
            "Blank Blank - - - Blank 1\nSeven Seven - - - Seven 1\nBar Bar - - - Bar 1\n"
            "Star Bonus - - 4 Bar 1\nBell Bar - - - Blank 1\nWild Wild - 2 3 Wild 1\n");
        std::string strips = "id reel1 reel2 reel3\n";
        const std::vector<std::string> symbols{
            "Star", "Seven", "Bar", "Bell", "Bar", "Seven", "Wild", "Bar", "Bell", "Seven", "Bar"};
        // Puts a Blank after each symbol, so 11 symbols fill 22 rows. The three reels are alike,
        // with one Star and one Wild on each.
        for (int row = 0; row < 22; ++row) {
            const std::string symbol = row % 2 ? "Blank" : symbols[row / 2];
            strips += std::to_string(row + 1) + " " + symbol + " " + symbol + " " + symbol + "\n";
        }
        Write("Reel", strips);
        Write("NearHit", "id symbols payoutType count overallHit\n1 Seven All 3 0.1\n");
    }

    // A new machine with one line. Payout rows have these columns after those that all have, each with a
    // space before it.
    void Open(const std::string& settings, const std::string& columns, const std::string& rows) {
        Write(
            "Basic",
            "key val\nMultiLineMethod Exhaustive\nNearHitProbs 0.2,0.3,0.5\nReelCount 3\n" + settings);
        Write("Payout", "id symbols payoutType count ratio overallHit" + columns + "\n" + rows);
        // The lucky tables are copies, so the odds of a test hold whichever of the two sets the
        // machine draws from.
        for (const std::string sheet : {"Payout", "NearHit"})
            files["Excels/Machine/Test_Lucky" + sheet + ".tsv"] =
                files["Excels/Machine/Test_" + sheet + ".tsv"];
        // The reader has to offer the new tables before the machine is built from them.
        world.content.SetReader(ReadFrom(files));
        machine.emplace("Test", records);
    }

    // Until the reels have halted and the machine knows how it goes on.
    CoreSpinResult& Spin() {
        // Asked before the spin, because the spin can change the answer. A respin doesn't start a
        // round of its own.
        const bool isRespin = machine->ShouldRespin();
        if (!isRespin)
            machine->TryStartRound();
        machine->Spin(std::make_shared<CoreSpinInput>(100, 3, isRespin));
        machine->CheckSwitchSmallGameState(*machine->SpinResult(), SmallGameMomentType::Front);
        // Refers to the result that the machine holds, so tests copy what they compare after a
        // further spin.
        return *machine->SpinResult();
    }

    template <class T>
    T& Module(SmallGameState state) {
        // Throws std::bad_cast if the module of this state has another type.
        return dynamic_cast<T&>(*machine->PlayModule(state));
    }

    TrialRecords records;
    std::optional<CoreMachine> machine;
};

TEST_F(ReelGames, BeginWhenTheirMomentHasCome) {
    Open(
        "SmallGameTypes ReSpinRatio\nFreeSpinHits 0\nLongLuckyFreeSpinHits 0\nFreeSpinBasicRatioForTime 1\n",
        "",
        "1 Bar All 3 2 1\n");
    // Spins without the helper, since that would already make the check at the Front moment.
    CoreSpinResult& result = *machine->Spin(std::make_shared<CoreSpinInput>(100, 3));
    EXPECT_FALSE(machine->CheckSwitchSmallGameState(result, SmallGameMomentType::Behind));
    EXPECT_TRUE(machine->CheckSwitchSmallGameState(result, SmallGameMomentType::Front));
    CorePlayModule& module = machine->PlayModule();
    EXPECT_EQ(module.CurrentSmallGameState(), SmallGameState::ReSpinRatio);
    EXPECT_TRUE(module.IsTriggerSmallGameState());
    EXPECT_FALSE(machine->IsShouldShowSymbolWinEffect());

    std::string done;
    module.AddDelegateCache("light", [&] { done += "light"; });
    // A second delegate under a name in use is dropped, and running an unknown name does nothing,
    // so only the first one leaves its mark.
    module.AddDelegateCache("light", [&] { done += "another"; });
    machine->ExecuteDelegate("light");
    machine->ExecuteDelegate("dark");
    EXPECT_EQ(done, "light");
}

// Three Stars start the free spins. Counts, extra ratios and stop symbols serve different types of
// free spins, so tests just append the type.
constexpr const char* kFreeSpins =
    "SmallGameTypes FreeSpin\nTriggerType Payout\nFreeSpinTriggerCount 3\nFreeSpinTriggerSymbolNames Star\n"
    "FreeSpinFixCounts 5\nFreeSpinExtraRatio 1,2,3\nFreeSpinStopSymbolNames Wild\n"
    "FreeSpinStopCountOfBonusWild 1\n";

TEST_F(ReelGames, EndFreeSpinsAsTheirTypeSays) {
    // With growth the factor is one more than the extra ratio: 200 times 2, 3 and 4. SpinUntilLose
    // ends with the first loss, so its list has a single 0.
    const struct {
        std::string type;
        std::vector<std::uint64_t> amounts; // of the free spins
    } cases[] = {
        {"FixCount", {200, 200, 200, 0, 0}},
        {"FixCountWithGrowth", {400, 600, 800, 0, 0}},
        {"RedHotReSpin", {200, 200, 200, 0}}, // as many as the star on the second reel says
        {"SpinUntilLose", {200, 200, 200, 0}},
    };
    for (const auto& [type, amounts] : cases) {
        SCOPED_TRACE(type);
        Open(
            kFreeSpins + ("FreeSpinType " + type + "\n"),
            " freeSpinOverallHit freeSpinHits",
            "1 Star All 3 5 1 0 1,1,1,0\n2 Bar All 3 2 0 1 -\n");
        // The second run shows that the counters start afresh.
        for (int run = 0; run < 2; ++run) {
            // The Star row has chance 1 in paid spins and 0 in free ones, and pays 5 times 100.
            // Then the Bar row pays 2 times 100 for as long as freeSpinHits says 1; a fifth spin,
            // past the end of that list, loses like the fourth.
            EXPECT_EQ(Spin().WinAmount, 500u);
            std::vector<std::uint64_t> paid;
            // The bound keeps a game that doesn't end from hanging the test.
            while (machine->ShouldRespin() && paid.size() < 100)
                paid.push_back(Spin().WinAmount);
            EXPECT_EQ(paid, amounts);
        }
    }
}

TEST_F(ReelGames, EndFreeSpinsWithAWildWhereThatIsTheRule) {
    // The stop chances 0,0,0,1 keep the wild away for three free spins and bring it with the
    // fourth, which pays 2 times 2 and ends the game.
    Open(
        kFreeSpins + std::string("FreeSpinType ReachBonusWild\n"),
        " freeSpinOverallHit freeSpinStopOverallHit freeSpinHits freeSpinStopProbs",
        "1 Star All 3 5 1 0 0 1 0,0,0,1\n2 Bar All 3 2 0 1 1 - -\n");
    for (int run = 0; run < 20; ++run) {
        Spin();
        for (int spin = 1; spin <= 4; ++spin) {
            ASSERT_TRUE(machine->ShouldRespin());
            EXPECT_EQ(Spin().WinRatio, spin < 4 ? 2 : 4) << "a wild doubles";
        }
        ASSERT_FALSE(machine->ShouldRespin());
    }
}

TEST_F(ReelGames, GiveMoreFreeSpinsForNewTriggers) {
    Open(
        kFreeSpins + std::string("FreeSpinType FixCount\nFreeSpinForceWinTime 2\n"),
        " freeSpinOverallHit freeSpinHits",
        "1 Star All 3 5 1 0.1 0.5\n2 Bar All 3 2 0 0.9 -\n");
    // Fetched once, since the machine isn't opened again during the 100 runs.
    auto& module = Module<CorePlayModuleFreeSpin>(SmallGameState::FreeSpin);
    int more = 0;
    for (int run = 0; run < 100; ++run) {
        Spin();
        int expected = 5, played = 0, wins = 0;
        for (; machine->ShouldRespin(); ++played) {
            const CoreSpinResult& result = Spin();
            wins += result.Type == SpinResultType::Win;
            EXPECT_EQ(module.IsTriggerAgain(), result.GetPayoutId() == 1);
            EXPECT_EQ(module.IsTriggerSmallGameState(), module.IsTriggerAgain());
            // A new trigger adds the 5 of FreeSpinFixCounts, so a run with two of them lasts 15
            // spins.
            expected += module.IsTriggerAgain() ? 5 : 0;
        }
        EXPECT_EQ(played, expected);
        // Comes from FreeSpinForceWinTime 2; the odds alone could give fewer.
        EXPECT_GE(wins, 2);
        more += expected > 5;
    }
    // Without a longer run the counting above would have shown nothing about new triggers.
    EXPECT_GT(more, 0);
}

// The wild on the second reel stays, gives the number of spins and multiplies each win.
TEST_F(ReelGames, HoldTheSecondReelDuringFreeSpins) {
    Open(
        "SmallGameTypes FreeSpin\nFreeSpinType RedHotReSpin\nSwitchBeforeFreespin true\nFreeSpinTriggerCount 1\n"
        "FreeSpinTriggerSymbolNames Wild\n",
        " freeSpinOverallHit",
        "1 Seven,Wild,Seven Ordered 3 5 1 0\n2 Bar All 3 2 0 1\n");
    for (int run = 0; run < 10; ++run) {
        // The wild has freespinTime 3 and multiplier 2, hence three spins at 2 times 2.
        const int stop = Spin().Stops[1];
        for (int spin = 0; spin < 3; ++spin) {
            ASSERT_TRUE(machine->ShouldRespin());
            const CoreSpinResult& result = Spin();
            EXPECT_EQ(result.Stops[1], stop);
            EXPECT_EQ(result.WinRatio, 4);
        }
        ASSERT_FALSE(machine->ShouldRespin());
    }
}

TEST_F(ReelGames, TurnBackToAWin) {
    Open("SmallGameTypes Rewind\n", " rewindHits", "1 Bar All 3 2 1 1,1,1,0\n");
    // The count goes on with the next win, so that one starts with the last chance.
    for (const int turns : {3, 1, 1}) {
        // A copy, as the machine goes on to other results while the turns are compared with it. A
        // turn shows the same stops and pays the 2 times 100 again.
        const StopIndexes stops = Spin().Stops;
        for (int turn = 0; turn < turns; ++turn) {
            ASSERT_TRUE(machine->ShouldRespin());
            const CoreSpinResult& again = Spin();
            EXPECT_EQ(again.Stops, stops);
            EXPECT_EQ(again.WinAmount, 200u);
            EXPECT_EQ(again.SpinDirList[0], SpinDirection::Up);
        }
        ASSERT_FALSE(machine->ShouldRespin());
    }
}

TEST_F(ReelGames, HoldWildsOnTheLineWhileNewOnesJoin) {
    const std::string rows =
        "1 Seven,Wild,Seven Ordered 3 5 0.5 0.5 0.5 0 0 -\n2 Bar All 3 2 0.3 0.5 0.5 1 1 0.4\n";
    for (const std::string type : {"Frozen", "FishHunting"}) {
        SCOPED_TRACE(type);
        Open(
            "SmallGameTypes FixWild\nFixHitNonWin 0.3\nFixWildType " + type + "\n",
            " fix1Hit fix2Hit fix1ReelOverallHit fix2ReelOverallHit reel1Wild",
            rows);
        auto& module = Module<CorePlayModuleFixWild>(SmallGameState::FixWild);
        int longest = 0, length = 0;
        for (int spin = 0; spin < 3000; ++spin) {
            const bool isHeld = machine->SmallGameState() == SmallGameState::FixWild;
            // Copied before the spin, which can change the list.
            const std::vector<int> held = isHeld ? module.FixReelIndexList() : std::vector<int>();
            const StopIndexes before = isHeld ? machine->SpinResult()->Stops : StopIndexes();
            const CoreSpinResult& result = Spin();
            for (const int reel : held)
                ASSERT_EQ(result.Stops[reel], before[reel]);
            const auto wilds = std::ranges::count_if(
                result.SymbolList, [](const auto& s) { return s.Data->name == "Wild"; });
            const bool isWin = result.Type == SpinResultType::Win;
            // Frozen needs a wild beyond those held; FishHunting needs a win with a wild, old or
            // new. With one reel held and two wilds showing, Frozen goes on and the list of new
            // reels has 2 - 1 = 1 entry. Three wilds end the game, as no reel would be left to
            // spin.
            const bool goesOn = type == "Frozen" ? wilds > std::ssize(held) : isWin && wilds > 0;
            ASSERT_EQ(machine->SmallGameState() == SmallGameState::FixWild, goesOn && wilds < 3);
            ASSERT_EQ(module.LastFixReelIndexList().size(), goesOn && wilds < 3 ? wilds - held.size() : 0);
            // Counts the spins in a row that began with wilds held.
            length = isHeld ? length + 1 : 0;
            longest = std::max(longest, length);
        }
        EXPECT_GE(longest, 2);
        EXPECT_FALSE(machine->ShouldRespin()) << "players pay for these spins";
    }
}

TEST_F(ReelGames, HoldWholeReelsThatShowAWild) {
    // Blanks of the outer reels lie in all three rows, those of the others don't.
    const struct {
        std::vector<std::string> strips;
        std::vector<int> held;
    } cases[] = {
        {{"Wild Bar Bar", "Bar Bar Bar", "Bar Bar Bar"}, {0}},
        {{"Wild Bar Bar", "Wild Bar Bar", "Bar Bar Bar"}, {0, 1}},
        {{"Wild Blank Blank", "Bar Bar Bar", "Blank Wild Blank"}, {}},
        {{"Wild Bar Blank", "Bar Bar Bar", "Blank Wild Bar"}, {0, 2}},
        {{"Wild Bar Bar", "Wild Bar Bar", "Wild Bar Bar"}, {}},
        {{"Bar Bar Bar", "Bar Bar Bar", "Bar Bar Bar"}, {}},
    };
    // Writes its own tables instead of calling Open, which would set up a machine with one line.
    Write(
        "Basic",
        "key val\nReelCount 3\nIsMultiLine true\nMultiLineMethod ReelSymbolListProb\nSmallGameTypes MultiFixWild\n"
        "FixWildType Frozen\n");
    Write("Payout", "id symbols payoutType count ratio\n1 Seven All 3 5\n");
    Write("Payline", "id reel1 reel2 reel3\n1 0 0 0\n");
    for (const auto& [strips, held] : cases) {
        std::string rows = "id";
        for (const std::string number : {"1", "2", "3"}) {
            // Four chance columns follow the symbol of a reel, which is why four numbers are
            // written after it below.
            for (const char* column : {" reel", " prob", " luckyProb", " unluckyProb", " smallgameProb"})
                rows += column + number;
        }
        std::istringstream reels[] = {
            std::istringstream(strips[0]), std::istringstream(strips[1]), std::istringstream(strips[2])};
        // Takes one symbol from each strip per row, which turns the strips into columns. Only row
        // 2 has a chance above 0, so the reels stop there.
        for (int row = 1; row <= 3; ++row) {
            rows += "\n" + std::to_string(row);
            for (std::istringstream& reel : reels) {
                std::string symbol;
                reel >> symbol;
                rows += " " + symbol + (row == 2 ? " 1 1 1 1" : " 0 0 0 0"); // all rows in the window
            }
        }
        Write("Reel", rows + "\n");
        world.content.SetReader(ReadFrom(files));
        machine.emplace("Test", records);
        Spin();
        auto& module = Module<CorePlayModuleMultiFixWild>(SmallGameState::MultiFixWild);
        // With wilds on all three reels the list is empty, just as it is without one.
        EXPECT_EQ(module.LastFixReelIndexList(), held) << strips[0] << " " << strips[1] << " " << strips[2];
        EXPECT_EQ(machine->SmallGameState() == SmallGameState::MultiFixWild, !held.empty());
        Spin(); // the same again, so there is no new wild
        EXPECT_EQ(machine->SmallGameState(), SmallGameState::None);
    }
}

TEST_F(ReelGames, SwitchTheSymbolsOfAWin) {
    const std::string settings =
        "SmallGameTypes SwitchSymbol\nTriggerType Payout\nSymbolSwitchTriggerCount 3\nSymbolSwitchTriggerNames Bonus\n";
    Open(settings, "", "1 Star All 3 5 1\n2 Bar All 3 20 0\n");
    for (int spin = 0; spin < 3; ++spin) { // each of them switches, without a spin of the normal game between
        // Three Stars are drawn, switch to Bars and are looked up again: row 2 pays 20 times 100
        // though its own chance is 0.
        const CoreSpinResult& result = Spin();
        EXPECT_EQ(result.SymbolListBefore[0].Data->name, "Star");
        EXPECT_EQ(result.SymbolList[0].Data->name, "Bar");
        EXPECT_EQ(result.GetPayoutId(), 2);
        EXPECT_EQ(result.WinAmount, 2000u);
        EXPECT_EQ(machine->SmallGameState(), SmallGameState::SwitchSymbol);
    }
    // Works out the same win for another bet, 20 times 300.
    EXPECT_EQ(Module<CorePlayModuleSwitchSymbol>(SmallGameState::SwitchSymbol).GetWinAmount(300), 6000u);

    // Without a Bar row the switched symbols match nothing, so the drawn win ends as a loss.
    Open(settings, "", "1 Star All 3 5 1\n");
    const CoreSpinResult& lost = Spin();
    EXPECT_EQ(lost.Type, SpinResultType::Loss);
    EXPECT_EQ(lost.WinAmount, 0u);
    EXPECT_EQ(lost.WinSymbolFlagsList[1][1], false);
}

TEST_F(ReelGames, AreRefusedWithoutWhatTheyLookUp) {
    const std::string row = "1 Bar All 3 2 0.1\n";
    // The tables are read when the machine is built, so Open itself throws. The second entry has
    // no extra ratios and the last no rewindHits column, which the tests above supply.
    for (const std::string settings :
         {"SmallGameTypes FreeSpin\nFreeSpinType FixCount\n",
          "SmallGameTypes FreeSpin\nFreeSpinType FixCountWithGrowth\nFreeSpinFixCounts 5\n",
          "SmallGameTypes FreeSpin\nFreeSpinType ReachBonusWild\nFreeSpinStopCountOfBonusWild 1\n",
          "SmallGameTypes Rewind\n"})
        EXPECT_THROW(Open(settings, "", row), std::runtime_error) << settings;
    EXPECT_NO_THROW(Open("SmallGameTypes SwitchSymbol\n", "", row));
    std::string& symbols = files["Excels/Machine/Test_Symbol.tsv"];
    // Takes away the only chance in the switch list of Seven. Open doesn't write the symbol table,
    // so the change is still there when the next machine reads it.
    symbols.replace(symbols.find("Seven\t1"), 7, "Seven\t0");
    EXPECT_THROW(Open("SmallGameTypes SwitchSymbol\n", "", row), std::runtime_error);
}

} // namespace
