#include "engine/core/Node.h"
#include "machine/PuzzleMachine.h"
#include "machine/bonus_views/PuzzleDollarRollController.h"
#include "tests/LongRun.h"
#include "tests/machine/BonusTriggers.h"
#include "tests/machine/TestMachine.h"
#include "ui/audio/AudioManager.h"
#include "userdata/CreditsManager.h"

namespace {

struct DollarRolls : TestMachine {
    int CountLitBills(engine::Node& node) {
        int count = node.Name() == "HighLight" && node.IsActive();
        for (engine::Node* child : node.Children())
            count += CountLitBills(*child);
        return count;
    }

    void Tap(engine::Vec2 spot, double frame) {
        world.input.Press(spot);
        world.Frame(frame);
        world.input.Release(spot);
        world.Frame(frame);
    }
};

// Touches come all the time: before the buttons count, twice, after the answer, and where the spin button
// lies below the board. The player rolls again as long as there is a single bill, as the simulation does.
TEST_F(DollarRolls, PayTheLadderThatTheImpatientPlayerTakes) {
    world.content.SetReader(ReadMachine("M56"));
    const struct {
        const char *course, *notCourse;
        int framesPerSecond;
    } games[] = {{"", "?", 60}, {"", "?", 144}, {"X2", "?", 20}, {"", "~", 60}}; // the last has a single bill
    for (const auto& [course, notCourse, framesPerSecond] : games) {
        const BonusTrigger trigger{
            .machine = "M56", .game = SmallGameState::DollarRoll, .course = course, .notCourse = notCourse};
        const double frame = 1.0 / framesPerSecond;
        for (const FoundRound& round : FindRounds(trigger, TimesOr("SEEDS", 1))) {
            SCOPED_TRACE(testing::Message() << round.records.seed << ", frames a second " << framesPerSecond);
            EnterBefore(round, "M56", *this);
            engine::Node& view = machine.View()->GetNode().GetBelow<PuzzleDollarRollController>()->GetNode();
            const engine::Vec2 spin = machine.View()->GetNode().FindDeep("Spin")->WorldPosition();
            const std::uint64_t before = CreditsManager::Instance().Credits();

            machine.SpinButtonDown();
            const double latest = world.clock.Time() + 300;
            while (!view.IsActive() && world.clock.Time() < latest)
                world.Frame(frame);
            while (view.IsActive() && world.clock.Time() < latest) {
                const bool isEnough = CountLitBills(view) > 1;
                Tap(view.Find(isEnough ? "Buttons/TakeOffer" : "Buttons/TryAgain")->WorldPosition(), frame);
                if (view.IsActive())
                    Tap(spin, frame);
            }
            while (machine.State != MachineState::Idle && world.clock.Time() < latest)
                world.Frame(frame);
            ASSERT_EQ(machine.State, MachineState::Idle);
            EXPECT_EQ(CreditsManager::Instance().Credits(), before - BonusTrigger::kBet + round.paid);
            EXPECT_FALSE(AudioManager::IsPlayingSound(AudioType::M56_EndBGM));
        }
    }
}

} // namespace
