/*
 * Plays rounds with bonus games on the whole machine and compares what they pay with what a
 * simulation of the same seeds has paid. For each round found, the player is set up just before
 * it, the round and the one after it are played frame by frame, and credits, win event, number of
 * views and resting reels are checked.
 */
#include "core/spin/CoreMachine.h"
#include "events/MachineEvents.h"
#include "machine/PuzzleMachine.h"
#include "machine/reels/PuzzleReel.h"
#include "tests/LongRun.h"
#include "tests/machine/BonusTriggers.h"
#include "tests/machine/TestMachine.h"
#include "userdata/CreditsManager.h"

#include <random>

namespace {

struct BonusStages : TestMachine, testing::WithParamInterface<BonusTrigger> {
    BonusStages() {
        // The reader must be set first, because BringBonusViews wraps the one that it finds.
        world.content.SetReader(
            engine::Content::From(engine::Bundle::Open(BUILD_FOLDER "/content/resources.bundle")));
        BringBonusViews(world);
    }

    // The jackpots are filled as they were before the simulated round, or a jackpot win would
    // differ. From 10,000,000 credits, a bet of 100,000 and a win of 250,000 must lead to
    // 10,150,000.
    void PlayRound(std::uint64_t paid) {
        FillJackpots();
        const std::uint64_t before = CreditsManager::Instance().Credits();
        machine.SpinButtonDown();
        ASSERT_EQ(machine.State, MachineState::Spinning);
        // A round that hangs is given up after 600 seconds of game time, which is 36,000 frames.
        for (const double latest = world.clock.Time() + 600;
             machine.State != MachineState::Idle && world.clock.Time() < latest;) {
            world.Frame(1 / 60.0);
            if (machine.State != MachineState::Idle && presses() % 20 == 0)
                machine.SpinButtonDown();
        }
        ASSERT_EQ(machine.State, MachineState::Idle);
        EXPECT_EQ(CreditsManager::Instance().Credits(), before - BonusTrigger::kBet + paid);
        const bool isPaidBehind =
            machine.BasicConfig().TapBoxPuzzleType == TapBoxPuzzleType::PuzzleTapBox; // which is no win of it
        EXPECT_TRUE(isPaidBehind || rounds.events.back().WinAmount == paid);
    }

    // Also after the game they show what the machine's result says.
    void ExpectReelsOnTheirStops() {
        const CoreSpinResult& last = *machine.GetCurSpinResult();
        for (const auto& reel : machine.View()->ReelList()) {
            const int i = reel->ReelIndex();
            const SingleReel& strip = last.Config().ReelConfig.GetSingleReel(i);
            EXPECT_EQ(
                reel->GetCurrentStopIndex(),
                strip.GetNeighborStopIndex(last.Stops[i], last.SlideOffsetList[i]));
        }
    }

    Heard<RegisterWinAmountEvent> rounds;
    std::mt19937 presses{7}; // of a player in a hurry
};

// A few times for each game. The next spin tells whether its state has ended as it should.
TEST_P(BonusStages, PayEachCreditOnceAndHandBackToTheRound) {
    const BonusTrigger& game = GetParam();
    for (const FoundRound& round : FindRounds(game, TimesOr("SEEDS", 4))) {
        SCOPED_TRACE(round.records.seed);
        EnterBefore(round, game.machine, *this);
        PlayRound(round.paid);
        EXPECT_TRUE(CountPlayedBonusViews() == game.views || game.views == -1);
        ExpectReelsOnTheirStops();
        PlayRound(round.paidNext);
        // The count is thrown away here, so that the next round found starts from zero.
        CountPlayedBonusViews();
    }
}

INSTANTIATE_TEST_SUITE_P(Games, BonusStages, testing::ValuesIn(kBonusTriggers), [](const auto& round) {
    return GetTestName(round.param);
});

} // namespace
