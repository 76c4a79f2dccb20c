/*
 * Plays two bonus games and compares their rounds with rules that the tests work out for
 * themselves. Start() makes one spin and asks the controller for a game; the test then walks
 * through the rounds and adds up their wins, and Finish() must pay the same sum. The other sheets
 * have to be written before Open(), which makes the machine, and Finish() needs a Start() that has
 * returned true. The spins are random, so the counts at the end show that the rarer cases have
 * come up.
 */
#include "core/features/CoreDeluxeVagas.h"
#include "core/features/CoreDemonHunter.h"
#include "core/features/CoreSmallGameController.h"
#include "core/spin/CoreUtility.h"
#include "tests/core/TestWorkbook.h"

#include <gtest/gtest.h>

#include <ranges>

namespace {

// Bonus games whose rounds are spins of a machine that decides each cell.
struct CellGames : testing::Test, TestWorkbook {
    // A spin for 100 credits; false if it has started no game.
    bool Start() {
        CoreSmallGameController& games = CoreSmallGameController::Instance();
        trigger = machine->Spin(std::make_shared<CoreSpinInput>(100, 3));
        // Kept from before the game, so that Finish() can tell whether the game has changed the
        // amount of the spin that started it.
        win = trigger->WinAmount;
        games.EndRound();
        machine->CheckSwitchSmallGameState(*trigger, SmallGameMomentType::Front);
        core = games.TryNextSmallGameStage(*machine);
        return core != nullptr;
    }

    // What it pays, and whether all else is as before.
    std::uint64_t Finish() {
        const auto played = CoreSmallGameController::Instance().PlayOut(*machine, *core);
        // Shared pointers compare by address, so the machine must have the very result back that
        // it had before the game.
        EXPECT_EQ(machine->SpinResult(), trigger);
        EXPECT_EQ(trigger->WinAmount, win);
        EXPECT_EQ(machine->SmallGameState(), SmallGameState::None);
        return played->WinAmount;
    }

    void Open(const std::string& settings) {
        Write("Basic", "key val\nReelCount 3\nIsMultiLine true\n" + settings);
        world.content.SetReader(ReadFrom(files));
        machine.emplace("Test", records);
        CoreSmallGameController::Instance().EnterMachine(*machine);
    }

    TrialRecords records;
    std::optional<CoreMachine> machine;
    std::shared_ptr<CoreSpinResult> trigger;
    std::uint64_t win = 0;
    CoreSmallGameBase* core = nullptr;
};

struct HeldSymbols {
    explicit HeldSymbols(const CoreSpinResult& result) {
        for (const CoreSymbol& symbol : std::views::join(result.ReelSymbolList)) {
            if (symbol.Data->symbolType == SymbolType::BonusBet ||
                symbol.Data->symbolType == SymbolType::Wild) {
                ++count;
                prize += static_cast<std::uint64_t>(symbol.BetRatio); // per cent of a bet of 100
            }
        }
    }
    int count = 0;
    std::uint64_t prize = 0;
};

TEST_F(CellGames, HoldWhatDeluxeVegasLands) {
    Write(
        "Symbol",
        "name symbolType artAsset multiplier switchSymbolNames switchSymbolProbs\nWild Wild - 1 - -\nChip BonusBet - - - -\n"
        "Star Bonus - - - -\nBar Bar - - - -\nMix Volatile - - Chip,Bar 0.5,0.5\n");
    // Each stop is Mix, which turns into Chip or Bar with even chances. So the cells are decided
    // one by one and not by the strip.
    std::string strips = "id reel1 prob1 unluckyProb1 reel2 prob2 unluckyProb2 reel3 prob3 unluckyProb3\n";
    for (int row = 1; row <= 5; ++row)
        strips += std::to_string(row) + " Mix 1 1 Mix 1 1 Mix 1 1\n";
    Write("Reel", strips);
    Write("Payline", "id reel1 reel2 reel3\n1 0 0 0\n");
    Write("Payout", "id symbols payoutType count ratio\n1 Bar Start 3 2\n");
    Open(
        "MultiLineMethod SmallGame\nSmallGameTypes DeluxeVegas\nBonusBetRatios 50,200\nBonusBetType 0,0\n"
        "NormalBonusBetRatioProb 3,1\nNormalTrigFreeSpinProb 9,1\nTrigDeluxeVagasRowCount 0,4\nBonusBetCount 5\n"
        "ReSpinCount 3\nNormalReSpinStopCountWeights 0,0,0,0,0,0,4,3,2,1\nRespinSwitchProbs 0,1\n");

    int games = 0, fullBoards = 0, series = 0, freeSpins = 0;
    for (int spin = 0; spin < 3000; ++spin) {
        if (!Start()) {
            ASSERT_LT(HeldSymbols(*trigger).count, 5);
            continue;
        }
        ++games;
        const auto& vegas = dynamic_cast<const CoreDeluxeVagas&>(*core);
        const auto full = CoreDeluxeVagas::GetFullBonusReelSymbol(*trigger);
        // A reel that is held in all three places, -1, 0 and 1, brings four free spins, so two
        // such reels bring eight.
        EXPECT_EQ(
            std::ranges::count(full, std::vector{-1, 0, 1}), CoreDeluxeVagas::GetFreeSpinTimes(*trigger) / 4);
        std::uint64_t paid = 0;
        // The test keeps its own count of respins, starting with the ReSpinCount of 3 and the
        // symbols that the trigger holds.
        int held = HeldSymbols(*trigger).count, left = 3;
        for (int i = 0; const DeluxeVagasRoundResult* round = vegas.GetDeluxeVagasRoundResult(i); ++i) {
            const DeluxeVagasRoundResult* next = vegas.GetDeluxeVagasRoundResult(i + 1);
            const HeldSymbols shown(*round->SpinResult);
            paid += round->SpinResult->WinAmount;
            if (round->SpinType == DeluxeVagasSpinType::FreeSpin) {
                ++freeSpins;
                // The spin being played is included: with TotalCount 4 and SpinedTimes 1 there are
                // 4 left, and with SpinedTimes 4 there is 1.
                EXPECT_EQ(round->LastCount, round->TotalCount - round->SpinedTimes + 1);
                const bool hasRespins = next && next->SpinType == DeluxeVagasSpinType::ReSpin;
                EXPECT_EQ(hasRespins, next && shown.count >= 5) << "the last one starts none";
                // A series of respins after a free spin starts from the symbols of that spin, with
                // all three respins again.
                held = shown.count;
                left = 3;
                continue;
            }
            if (round->TotalCount == 0) { // nothing is free to spin
                ++fullBoards;
                EXPECT_EQ(shown.count, 9);
                EXPECT_EQ(round->SpinResult->WinAmount, shown.prize);
                continue;
            }
            EXPECT_EQ(round->LastCount, left);
            // Held symbols stay, so their number cannot fall. A new one sets the count back to 3,
            // and a respin without one takes 1 off: after a start with 5, boards of 5, 6, 6, 6 and
            // 6 leave 2, 3, 2, 1 and 0. Only the respin that reaches 0 pays, and it pays for all
            // the held symbols at once.
            ASSERT_GE(shown.count, held);
            left = shown.count > held ? 3 : left - 1;
            held = shown.count;
            EXPECT_EQ(round->SpinResult->WinAmount, left == 0 ? shown.prize : 0);
            series += left == 0;
        }
        EXPECT_EQ(Finish(), paid);
    }
    EXPECT_GT(games, 500);
    EXPECT_GT(fullBoards, 0);
    EXPECT_GT(series, 300);
    EXPECT_GT(freeSpins, 500);
}

// Of the machine below: a line of bars that a wild has completed.
bool HasWinningWild(const CoreSpinResult& result) {
    // Index 1 is the middle row, which the payline uses. Names are compared because Key is of type
    // Bar too, and a line with a Key is not meant here.
    const auto at = [&](int reel) { return result.ReelSymbolList[reel][1].Data->name; };
    return at(0) == "Bar" && at(1) == "Wild" && at(2) == "Bar";
}

TEST_F(CellGames, TurnTheExtraReelOfTheDemonHunter) {
    Write(
        "Symbol",
        "name symbolType artAsset multiplier\nWild Wild - 1\nMoon Bonus - -\nBar Bar - -\nKey Bar - -\nPurse Bar - "
        "2\nGhost Bar - 5\n");
    // The fourth strip is the extra reel, which ReelCount 3 leaves out of the normal spin. Its
    // columns go with the others, so each row of the sheet has 17 values.
    std::string strips = "id";
    for (const char* reel : {"1", "2", "3", "4"}) {
        for (const std::string column : {" reel", " prob", " unluckyProb", " smallgameProb"})
            strips += column + reel;
    }
    Write(
        "Reel",
        strips +
            "\n1 Bar 1 1 5 Wild 1 1 3 Bar 1 1 5 Purse 3 1 1\n2 Key 1 1 0 Bar 1 1 3 Key 1 1 0 Ghost 1 1 1\n"
            "3 Moon 1 1 1 Key 1 1 0 Moon 1 1 1 - - - -\n4 Bar 1 1 0 Moon 1 1 0 Key 1 1 0 - - - -\n"
            "5 Key 1 1 5 Key 1 1 0 Key 1 1 5 - - - -\n");
    Write("Payline", "id reel1 reel2 reel3\n1 0 0 0\n");
    Write("Payout", "id symbols payoutType count ratio\n1 Bar Start 3 4\n");
    // The numbers to follow below: 4 free spins at first and 1 more for each moon, 2 turns of the
    // extra reel after a normal spin and 3 after a free one.
    Open(
        "MultiLineMethod ReelSymbolListProb\nSmallGameTypes DemonHunter\nBonusCount 3\nFreeSpinDefaultStep 4\n"
        "EveryBonusAddStep 1\nExtraReelInMormalStep 2\nExtraReelInFreeSpinStep 3\nIsUseSmallgameProb true\n");

    using Rounds = CoreDemonHunter::Rounds;
    const auto sum = [](const Rounds& rounds) {
        std::uint64_t paid = 0;
        for (const DemonHunterRoundResult& round : rounds) {
            const CoreSpinResult& result = *round.SpinResult;
            if (round.SpinType == DemonHunterSpinType::ExtraReel) {
                // The extra reel pays the multiplier of its symbol times the bet of 100: 5 for
                // Ghost and 2 for Purse.
                EXPECT_EQ(result.WinAmount, result.SymbolList[0].Data->name == "Ghost" ? 500u : 200u);
            }
            paid += result.WinAmount;
        }
        return paid;
    };
    int extraReels = 0, freeSpins = 0;
    for (int spin = 0; spin < 2000; ++spin) {
        const bool isStarted = Start();
        const int moons = CoreUtility::GetMatchSymbolCount(trigger->ReelSymbolList, SymbolType::Bonus);
        // The two triggers exclude each other. Each strip has one Moon, and with Wild in the
        // middle, reel 2 shows Key, Wild and Bar (rows 5, 1 and 2), so there can be two moons at
        // most.
        ASSERT_EQ(isStarted, moons == 3 || HasWinningWild(*trigger));
        if (!isStarted)
            continue;
        const auto& hunter = dynamic_cast<const CoreDemonHunter&>(*core);
        const Rounds &free = hunter.DemonHunterFreeSpinResults(),
                     &extra = hunter.DemonHunterExtaReelResults();
        std::uint64_t paid = sum(free) + sum(extra);
        if (HasWinningWild(*trigger)) {
            ++extraReels;
            EXPECT_EQ(extra.size(), 2u);
            EXPECT_TRUE(free.empty());
        } else {
            int left = 4;
            for (std::size_t i = 0; i < free.size(); ++i, ++freeSpins) {
                const CoreSpinResult& result = *free[i].SpinResult;
                EXPECT_EQ(free[i].LastCount, left);
                // A spin uses up one step and each moon adds one: with 4 left, two moons lead to
                // 5. The list of spins has to end just when nothing is left.
                left += CoreUtility::GetMatchSymbolCount(result.ReelSymbolList, SymbolType::Bonus) - 1;
                const Rounds& turns = hunter.DemonHunterExtaReelResultsInFreeSpin(static_cast<int>(i));
                EXPECT_EQ(turns.size(), HasWinningWild(result) ? 3u : 0u);
                // The turns within a free spin are in lists of their own, so they are missing from
                // the sum above and have to be added here.
                paid += sum(turns);
            }
            EXPECT_EQ(left, 0);
        }
        EXPECT_EQ(Finish(), paid);
    }
    EXPECT_GT(extraReels, 20);
    EXPECT_GT(freeSpins, 500);
}

} // namespace
