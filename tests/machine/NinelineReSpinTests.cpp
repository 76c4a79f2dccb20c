/*
 * Plays rounds that lead to a re-spin game and checks that the amounts written on the reels add up
 * to what the game pays. FindRounds supplies the rounds, EnterBefore brings the machine to one,
 * and the loop keeps the latest sums for as long as the game's view is active.
 */
#include "core/features/CoreNinelineReSpin.h"
#include "core/features/CoreSmallGameController.h"
#include "engine/core/Node.h"
#include "engine/view/Text.h"
#include "events/MachineEvents.h"
#include "machine/PuzzleMachine.h"
#include "machine/bonus_views/BonusView.h"
#include "machine/reels/PuzzleReel.h"
#include "machine/symbols/PuzzleSymbolBase.h"
#include "tests/LongRun.h"
#include "tests/machine/BonusTriggers.h"
#include "tests/machine/TestMachine.h"

using namespace engine;

namespace {

struct NinelineReSpins : TestMachine, testing::WithParamInterface<const char*> {
    // In thousands, as the symbols tell it.
    int ReadReels() const {
        int sum = 0;
        for (const auto& reel : machine.View()->ReelList()) {
            const Text* amount = reel->GetOffsetMidAreaSymbol(0).GetNode().GetBelow<Text>();
            // The number ends at the letter, so "12K" adds 12 and "2M" adds 2000. Symbols without
            // such a text add nothing.
            if (amount && (amount->text.ends_with('K') || amount->text.ends_with('M')))
                sum += std::stoi(amount->text) * (amount->text.ends_with('M') ? 1000 : 1);
        }
        return sum;
    }
};

// Also when the last reel brings all of them a multiplication.
TEST_P(NinelineReSpins, TellOnTheReelsWhatTheyPay) {
    world.content.SetReader(ReadMachine(GetParam()));
    for (const FoundRound& round :
         FindRounds({GetParam(), SmallGameState::NinelineReSpin}, TimesOr("GAMES", 20))) {
        SCOPED_TRACE(round.records.seed);
        EnterBefore(round, GetParam(), *this);
        const Node& view = machine.View()->Views().Find(SmallGameState::NinelineReSpin)->GetNode();
        const Heard<NumberChangeEvent> numbers;
        machine.SpinButtonDown();
        int written = 0, paid = 0;
        // Before the view opens, written is 0 and the loop goes on. While it is open, a positive
        // win amount as the latest number event ends the wait; after it has closed, the sums
        // already read do. Idle covers a round in which the game never showed.
        const auto isOver = [&] { // or settling
            return view.IsActive()
                ? numbers.events.back().EventType == NumberChangeEventType::Type_WinAmount &&
                    numbers.events.back().CurValue > 0
                : written > 0 || machine.State == MachineState::Idle;
        };
        for (; !isOver(); Play(1 / 20.0, 1 / 20.0)) {
            if (!view.IsActive())
                continue;
            written = ReadReels();
            const auto& game = static_cast<const CoreNinelineReSpin&>(
                *CoreSmallGameController::Instance().PlayedSmallGame());
            // In thousands like ReadReels: a ratio of 25 at a bet of 10,000 would give 250.
            paid = static_cast<int>(game.TotalRatio() * BonusTrigger::kBet / 1000);
        }
        EXPECT_GT(written, 0);
        EXPECT_EQ(written, paid);
    }
}

INSTANTIATE_TEST_SUITE_P(Machines, NinelineReSpins, testing::Values("M68", "M75"), [](const auto& machine) {
    return std::string(machine.param);
});

} // namespace
