#include "core/features/CoreDeluxeVagas.h"
#include "core/features/CoreSmallGameController.h"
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
        win = trigger->WinAmount;
        games.EndRound();
        machine->CheckSwitchSmallGameState(*trigger, SmallGameMomentType::Front);
        core = nullptr;
        games.TryNextSmallGameStage(
            *machine, [&](SmallGameState, CoreSmallGameBase* started) { core = started; });
        return core != nullptr;
    }

    // What it pays, and whether all else is as before.
    std::uint64_t Finish() {
        const auto played = CoreSmallGameController::PlayOut(*machine, *core);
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
        std::uint64_t paid = 0;
        int held = HeldSymbols(*trigger).count, left = 3;
        for (int i = 0; const DeluxeVagasRoundResult* round = vegas.GetDeluxeVagasRoundResult(i); ++i) {
            const DeluxeVagasRoundResult* next = vegas.GetDeluxeVagasRoundResult(i + 1);
            const HeldSymbols shown(*round->SpinResult);
            paid += round->SpinResult->WinAmount;
            if (round->SpinType == DeluxeVagasSpinType::FreeSpin) {
                ++freeSpins;
                EXPECT_EQ(round->LastCount, round->TotalCount - round->SpinedTimes + 1);
                const bool hasRespins = next && next->SpinType == DeluxeVagasSpinType::ReSpin;
                EXPECT_EQ(hasRespins, next && shown.count >= 5) << "the last one starts none";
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

} // namespace
