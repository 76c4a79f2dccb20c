/*
 * Checks three prize games: a ladder of bills, dice rolled until a seven, and bills held on reels
 * that give spins back. Tables of cases set the odds to 0 or 1 and compare the whole course and
 * win through Play. The other tests take the game from Start, fetch its results one at a time
 * until none is left, and keep their own totals to compare with those of the game.
 */
#include "tests/core/PrizeGames.h"

#include "core/features/CoreDoubleDices.h"
#include "core/features/CoreLuckyBucks.h"

namespace {

TEST_F(PrizeGames, ClimbLaddersOfBills) {
    // A win is the sum of the bills, doubled by X2, times 3 for the symbol and 100 for the bet:
    // 5~10~X2 is (5 + 10) * 2 * 3 * 100 = 9000.
    const struct {
        std::string bills, goOn, levels, doubles;
        std::string expected; // the spin has a symbol that triples it
    } cases[] = {
        {"5,10,20", "-", "1-1", "0,0", "5 1500"}, // without chances to go on
        {"5,10,20", "1,1,0", "1-1", "0,0", "5~10 4500"},
        {"5,10,20", "1,1,0", "1-1", "0,1", "5~X2 3000"},
        {"5,10,20", "1,1,1,0", "1-1", "0,0,1", "5~10~X2 9000"},
        {"5,10,20", "1,1,1,0", "0-1", "0,0,0", "5~5~10 6000"},          // there are two bills of each kind
        {"100,1000", "1,1,0", "0-1", "0,0", "100~1000 330000"},         // except the largest
        {"100,1000", "1,1,1,1,0", "1-1", "0,0,0,0", "100~1000 330000"}, // which end the ladder
    };
    for (const auto& [bills, goOn, levels, doubles, expected] : cases) {
        Open(
            "SmallGameTypes DollarRoll\nDollarRollTrigPayout 1\nDollarRollRatio " + bills +
            "\nDollarRollStopPossibility " + goOn +
            "\nDollarRollFirstPossibility 1\nLuckyDollarRollFirstPossibility 1\nDollarRollLevelUpPossibility " +
            levels + "\nLuckyDollarRollLevelUpPossibility 1-1\nFinalDollarRollDoublePossibility " + doubles +
            "\n");
        EXPECT_EQ(Play(), expected);
    }
}

// Ratios are listed by the sum of the dice, from 0: a 2 pays 50, a 7 pays 4 and a 12 pays 60.
constexpr const char* kDice =
    "SmallGameTypes DoubleDices\nDoubleDicesResultRatio 0,0,50,9,8,7,6,4,6,7,8,9,60\n";

TEST_F(PrizeGames, RollDiceUntilSeven) {
    // In spite of the key StopProb, a 1 lets the game go on and a 0 brings the seven. The seven
    // pays too, and the symbol does not triple: (50 + 4) * 100 = 5400.
    const struct {
        std::string goOn, weights;
        std::string expected;
    } cases[] = {
        {"0", "0,0,1", "7:4~ 400"},
        {"-", "0,0,1", "7:4~ 400"}, // without chances to go on
        {"1,0", "0,0,1", "2:50~7:4~ 5400"},
        {"1,0", "0,0,0", "7:4~ 400"}, // there is no other sum to roll
        {"1,1,0", "0,0,0,0,0,0,0,0,0,0,0,0,1", "12:60~12:60~7:4~ 12400"},
    };
    for (const auto& [goOn, weights, expected] : cases) {
        Open(
            kDice +
            ("NormalDoubleDicesStopProb " + goOn + "\nNormalDoubleDicesResultProb " + weights + "\n"));
        EXPECT_EQ(Play(), expected);
    }
}

TEST_F(PrizeGames, ShowDiceThatAddUp) {
    Open(
        kDice +
        std::string("NormalDoubleDicesStopProb 1\nNormalDoubleDicesResultProb 0,0,1,1,1,1,1,0,1,1,1,1,1\n"));
    auto& dice = Start<CoreDoubleDices>();
    std::set<std::pair<int, int>> seen;
    std::uint64_t paid = 0;
    while (const DoubleDicesResult* roll = dice.TryRollDice()) {
        EXPECT_EQ(roll->DiceResult() == 7, dice.Stop());
        // Adds the roll to paid within the comparison, so the running total is checked after each
        // roll.
        EXPECT_EQ(dice.CurRatio(), paid += roll->Ratio);
        seen.emplace(roll->Dice1Value, roll->Dice2Value);
    }
    EXPECT_EQ(dice.GetIndex(), CoreDoubleDices::kMostRolls) << "also odds that never end do";
    EXPECT_EQ(dice.TotalRatio(), paid);
    // Sums other than 7 can be shown by 30 ordered pairs, so nearly all of them must turn up.
    EXPECT_GT(seen.size(), 25u);
    for (const auto& [first, second] : seen)
        EXPECT_TRUE(std::min(first, second) >= 1 && std::max(first, second) <= 6) << first << " " << second;
}

TEST_F(PrizeGames, HoldBillsAndGiveBackSpins) {
    for (const int target : {0, 1, 4, 6}) {
        SCOPED_TRACE(target);
        Open(
            "SmallGameTypes LuckyBucks\nBuckSymbols 0,2,0,5,0,50\nBuckStopWeights 5,3,1\nSingleWinCountWeights "
            "0,3,2,1\nStopCountWeights " +
            [&] {
                std::string weights;
                // Puts the whole weight on one count: a target of 4 gives 0,0,0,0,1,0,0, so the
                // game must end with four bills.
                for (int count = 0; count <= 6; ++count)
                    weights += (count == 0 ? "" : ",") + std::to_string(count == target);
                return weights;
            }() +
            "\n");
        for (int game = 0; game < 50; ++game) {
            auto& bucks = Start<CoreLuckyBucks>();
            std::map<int, int> held;
            int left = 3;
            while (const LuckyBucksResult* spin = bucks.TryGetNextResult()) {
                ASSERT_GT(left, 0);
                const std::size_t before = held.size();
                EXPECT_EQ(spin->StopIndexs.size(), 6 - before);
                for (const auto& [reel, stop] : spin->StopIndexs) {
                    // Hype belongs to the last reel of the last spin left, and only while that
                    // spin has brought no bill yet.
                    EXPECT_EQ(
                        stop.IsHype,
                        left == 1 && reel == spin->StopIndexs.rbegin()->first && held.size() == before);
                    // Bills lie at the odd stops of BuckSymbols, blanks at the even ones: stop 3
                    // gives 3 / 2 = 1, the bill of 5.
                    if (stop.StopIndex % 2 == 1)
                        held[reel] = std::array{2, 5, 50}[stop.StopIndex / 2];
                }
                EXPECT_EQ(spin->IsWin, held.size() > before);
                left = spin->IsWin ? 3 : left - 1;
                EXPECT_EQ(spin->LastSpinTime, left);
            }
            EXPECT_EQ(std::ssize(held), target);
            EXPECT_EQ(held, bucks.TotalRatio());
            // A game ends when its spins run out or when all six reels hold a bill.
            EXPECT_TRUE(left == 0 || target == 6);
            const auto played = CoreSmallGameController::Instance().PlayOut(*machine, bucks);
            int sum = 0;
            for (const auto& [reel, bill] : held)
                sum += bill;
            EXPECT_EQ(played->WinAmount, 100u * sum);
        }
    }
}

} // namespace
