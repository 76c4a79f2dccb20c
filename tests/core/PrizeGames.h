/*
 * Builds a three-reel machine from tables in memory and runs its bonus game to the end. Open must
 * come first; Start then spins and hands out the calculated game for a test to step through, while
 * Play runs it through and returns its course and win as one string.
 */
#pragma once
#include "core/features/CoreSmallGameController.h"
#include "tests/core/TestWorkbook.h"

#include <gtest/gtest.h>

// Bonus games that draw prizes. Every spin of the machine starts its game.
struct PrizeGames : testing::Test, TestWorkbook {
    PrizeGames() {
        Write(
            "Symbol",
            "name symbolType artAsset multiplier\nBlank Blank - -\nStar Bonus - -\nTriple BonusPay - 3\n");
        std::string strips = "id reel1 reel2 reel3\n";
        for (int row = 1; row <= 22; row += 2)
            strips += std::to_string(row) + " Star Star Triple\n" + std::to_string(row + 1) +
                " Blank Blank Blank\n";
        Write("Reel", strips);
        for (const std::string luck : {"", "Lucky"}) {
            Write(
                luck + "Payout",
                "id symbols payoutType count ratio overallHit\n1 Star,Star,Triple Ordered 3 5 1\n");
            Write(luck + "NearHit", "id symbols payoutType count overallHit\n1 Star All 2 0\n");
        }
    }

    // Replaces the machine of an earlier call. The reader is set before the machine is built, so
    // that the new tables are in place.
    void Open(const std::string& settings) {
        Write(
            "Basic",
            "key val\n" + settings + // of two equal keys the first one counts
                "MultiLineMethod Exhaustive\nNearHitProbs 0.2,0.3,0.5\nReelCount 3\nTriggerType Payout\n");
        world.content.SetReader(ReadFrom(files));
        machine.emplace("Test", records);
        CoreSmallGameController::Instance().EnterMachine(*machine);
    }

    // A spin for 100 credits, until its game is calculated.
    template <class Core>
    Core& Start() {
        machine->Spin(std::make_shared<CoreSpinInput>(100, 3));
        CoreSmallGameController& games = CoreSmallGameController::Instance();
        games.EndRound();
        machine->CheckSwitchSmallGameState(*machine->SpinResult(), SmallGameMomentType::Front);
        // The cast throws std::bad_cast if the settings started another kind of game than the test
        // asks for.
        return dynamic_cast<Core&>(*games.TryNextSmallGameStage(*machine));
    }

    // The course of the game, and what it pays.
    std::string Play() {
        const auto played = CoreSmallGameController::Instance().PlayOut(*machine, Start<CoreSmallGameBase>());
        // Games that stay in their state after paying, as wheels do, cannot be run through Play.
        EXPECT_EQ(machine->SmallGameState(), SmallGameState::None);
        return played->CustomData + " " + std::to_string(played->WinAmount);
    }

    // Declared before the machine, which is built with it, and so destroyed after it.
    TrialRecords records;
    std::optional<CoreMachine> machine;
};
