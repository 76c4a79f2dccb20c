/*
 * Plays the wheel and tap-board bonus games on a small test machine. A test writes its payout rows
 * first, then calls Open, which builds the machine from the tables and settings; Start or Play
 * then spins and runs the game. Odds of 0 and 1 make a course exact, so it can be compared as text
 * together with its win. Where chance remains, 100 spins are judged by a range or by the set of
 * payouts seen.
 */
#include "core/features/CorePlayModuleWheel.h"
#include "core/features/CoreTapBox.h"
#include "core/features/CoreTapScroll.h"
#include "core/features/RTPCtrlManager.h"
#include "tests/core/PrizeGames.h"

namespace {

// Bonus games in which the player turns wheels or taps boards. Every spin shows three stars.
struct PickGames : PrizeGames {
    // Runs after the PrizeGames constructor and writes Reel and Payout anew, so the symbol that
    // triples wins is off the strips.
    PickGames() {
        std::string strips = "id reel1 reel2 reel3\n";
        for (int row = 1; row <= 22; ++row)
            strips += std::to_string(row) + (row % 2 ? " Star Star Star\n" : " Blank Blank Blank\n");
        Write("Reel", strips);
        WritePayouts("1 Star All 3 5 1 SmallWheel,LargeWheel\n");
        for (const std::string luck : {"", "Lucky"}) {
            Write(
                luck + "SmallWheel",
                "iD ratio prob\n1 " + std::string(luck.empty() ? "3" : "4") + " 2\n2 9 0\n");
            Write(luck + "LargeWheel", "iD ratio prob\n1 2,2.5 1\n2 9 0\n");
        }
    }

    void WritePayouts(const std::string& rows) {
        for (const std::string luck : {"", "Lucky"})
            Write(luck + "Payout", "id symbols payoutType count ratio overallHit wheelNames\n" + rows);
    }
};

constexpr const char* kWheels = "SmallGameTypes Wheel\nWheelSheetNames SmallWheel,LargeWheel\n";

TEST_F(PickGames, MultiplyWhatAllWheelsShow) {
    Open(kWheels);
    for (int spin = 0; spin < 3; ++spin) { // each turns them again
        const auto played = CoreSmallGameController::Instance().PlayOut(*machine, Start<CoreSmallGameBase>());
        // SmallWheel shows 3, LargeWheel 2 and 2.5: 3 * 2 * 2.5 = 15, times the bet of 100 is
        // 1500. The lucky SmallWheel shows 4, hence 2000 below.
        EXPECT_EQ(played->CustomData, "15");
        EXPECT_EQ(played->WinAmount, 1500u);
        EXPECT_EQ(machine->SmallGameState(), SmallGameState::Wheel) << "until the next spin";
        EXPECT_EQ(machine->PlayModule().TriggerSymbols().size(), 3u);
    }
    RTPCtrlManager::Instance().FixMode(CoreLuckyMode::LongLucky);
    EXPECT_EQ(
        CoreSmallGameController::Instance().PlayOut(*machine, Start<CoreSmallGameBase>())->WinAmount, 2000u);
}

TEST_F(PickGames, LeaveWheelsWithTheNextSpin) {
    WritePayouts("1 Star All 3 5 0.5 SmallWheel\n2 Blank All 3 1 0.5 -\n");
    Open(kWheels);
    int wheels = 0;
    for (int spin = 0; spin < 100; ++spin) {
        // Leaves the wheels of the spin before; without it a spin that hits row 2 could still find
        // the state at Wheel.
        machine->TryStartRound();
        CoreSpinResult& result = *machine->Spin(std::make_shared<CoreSpinInput>(100, 3));
        machine->CheckSwitchSmallGameState(result, SmallGameMomentType::Front);
        ASSERT_EQ(machine->SmallGameState() == SmallGameState::Wheel, result.GetPayoutId() == 1);
        wheels += result.GetPayoutId() == 1;
    }
    // Both rows hit with 0.5, so about 50 spins start wheels, with a standard deviation of 5; the
    // bounds are six deviations away.
    EXPECT_GT(wheels, 20);
    EXPECT_LT(wheels, 80);

    WritePayouts("1 Star All 3 5 1 SmallWheel\n");
    Open(kWheels + std::string("TriggerType UnorderCount\n"));
    Start<CoreSmallGameBase>();
    EXPECT_EQ(machine->SmallGameState(), SmallGameState::Wheel);
    machine->TryStartRound();
    EXPECT_EQ(machine->SmallGameState(), SmallGameState::None);
}

// The wins are the chances of a prize, box by box. Settings passed in more must name the board
// themselves, since PuzzleTapBox is added only without them. Prizes are 2.5 normally and 7 in
// luck.
std::string TapBoxes(const std::string& wins, const std::string& more = "") {
    std::string settings = "SmallGameTypes TapBox\nTapBoxWinRatios 2.5,7\n" + more;
    if (more.empty())
        settings += "TapBoxPuzzleType PuzzleTapBox\n";
    for (const std::string luck : {"Normal", "Lucky"})
        settings += "TapBoxWinProbsOf" + luck + " " + wins + "\nTapBoxRatioProbsOf" + luck +
            (luck == "Normal" ? " 1,0\n" : " 0,1\n");
    return settings;
}

TEST_F(PickGames, OpenBoxesUntilOneIsEmptyOrNoneIsLeft) {
    const std::string all = "TapBoxPuzzleType PuzzleTapChip\nTapBoxTotalBoxNum 4\nIsEndWhenAllBoxOpen true\n";
    const struct {
        std::string settings;
        std::string expected;
    } cases[] = {
        {TapBoxes("0"), "0 0"},
        {TapBoxes("1,1,0"), "2.5:2.5:0 500"},
        {TapBoxes("1", all), "2.5:2.5:2.5:2.5 1000"}, // the last chance holds for all later boxes
        {TapBoxes("1,0", all), "2.5:0 250"},
    };
    for (const auto& [settings, expected] : cases) {
        Open(settings);
        EXPECT_EQ(Play(), expected);
    }

    RTPCtrlManager::Instance().FixMode(CoreLuckyMode::LongLucky);
    // This is still the machine of the last case, with chances 1,0: one prize, now 7, then an
    // empty box.
    auto& boxes = Start<CoreTapBox>();
    EXPECT_EQ(boxes.FetchWinRatio(), 7);
    EXPECT_FALSE(boxes.IsEnd());
    EXPECT_EQ(boxes.FetchWinRatio(), 0);
    EXPECT_EQ(boxes.FetchWinRatio(), 0) << "all are taken";
    EXPECT_TRUE(boxes.IsEnd());
    EXPECT_EQ(boxes.CurWinRatio(), 7);
}

TEST_F(PickGames, StartBoardsAsTheirKindSays) {
    // The rows leave 0.1 for a loss. That 100 spins bring none has a chance of 0.9^100, about
    // 0.00003.
    WritePayouts("1 Star,Star,Blank Ordered 3 5 0.3 -\n2 Star All 3 5 0.3 -\n3 Blank All 3 5 0.3 -\n");
    const std::string chance = "SpinTriggerTapBoxPossibility ";
    const struct {
        std::string board, chance;
        std::set<int> starts; // payout rows, 0 for a loss
    } cases[] = {
        {"PuzzleTapBox", "1", {2}},
        {"PuzzleTapChip", "1", {2}},
        {"PuzzleLuckyDucky", "1", {0, 1, 2, 3}}, // as chance will have it
        {"PuzzleMoneyBags", "0", {}},
    };
    for (const auto& [board, possibility, starts] : cases) {
        SCOPED_TRACE(board);
        Open(TapBoxes("0", "TapBoxPuzzleType " + board + "\n" + chance + possibility + "\n"));
        std::set<int> started;
        for (int spin = 0; spin < 100; ++spin) {
            CoreSpinResult& result = *machine->Spin(std::make_shared<CoreSpinInput>(100, 3));
            machine->CheckSwitchSmallGameState(result, SmallGameMomentType::Front);
            if (machine->SmallGameState() == SmallGameState::TapBox)
                started.insert(result.GetPayoutId());
            // No round is started in this loop, so the state is reset by hand; a board left open
            // would be counted for the next payout.
            machine->ChangeSmallGameState(SmallGameState::None);
        }
        EXPECT_EQ(started, starts);
    }
}

// Rates are those of each pick.
std::string Scrolls(const std::string& steps, const std::string& doubles) {
    // A step of 2-4 adds two picks and a ratio of 4. The odds 1,0 and 0,1 fix the step at 2-4 and
    // the bet at 2.5.
    std::string settings =
        "SmallGameTypes TapBox\nTapBoxPuzzleType PuzzleTapScroll\nTapBetRatio 3,2.5\nStepKind 2-4,1-9\n";
    for (const std::string luck : {"Normal", "Lucky"})
        settings += luck + "StepPlusPossibility " + steps + "\n" + luck + "DoublePossibility " + doubles +
            "\n" + luck + "StepKindPossibility 1,0\n" + luck + "TapBetPossibility 0,1\n";
    return settings;
}

TEST_F(PickGames, PickScrolls) {
    // A game begins with three picks, and the expected wins count a 2.5 as 2: 3 * 2 = 6 pays 600.
    // In the third case the step adds 4 and two picks, so (4 + 2 + 2 + 2) * 2 = 20 pays 2000.
    const struct {
        std::string steps, doubles;
        std::string expected;
    } cases[] = {
        {"0", "0", "2.5:2.5:2.5: 600"},
        {"0", "1", "Double:2.5:2.5: 800"}, // only once
        {"1,0", "0,1,0", "2-4:Double:2.5:2.5:2.5: 2000"},
        {"1", "0", "2-4:2-4:2-4:2-4:2-4:2-4:2-4:2-4:2-4:2-4:2-4:2-4:2-4: 5200"}, // there are 13 of them
    };
    for (const auto& [steps, doubles, expected] : cases) {
        Open(Scrolls(steps, doubles));
        EXPECT_EQ(Play(), expected);
    }
}

TEST_F(PickGames, AreRefusedWhereTheyCouldNotBePlayed) {
    // The payout row names LargeWheel too, which these settings leave out.
    EXPECT_THROW(Open("SmallGameTypes Wheel\nWheelSheetNames SmallWheel\n"), std::runtime_error);
    EXPECT_THROW(Open(TapBoxes("1")), std::runtime_error) << "it would never end";
    EXPECT_THROW(Open(TapBoxes("0", "TapBoxTotalBoxNum 1\n")), std::runtime_error) << "which board?";
    EXPECT_THROW(Open(TapBoxes("0") + "IsMultiLine true\n"), std::runtime_error);
    EXPECT_THROW(Open(Scrolls("", "0")), std::runtime_error);
    // Comes first so that it counts before the StepKind of Scrolls; its entries are no pairs like
    // 2-4.
    EXPECT_THROW(Open("StepKind 2,1\n" + Scrolls("0", "0")), std::runtime_error);
}

} // namespace
