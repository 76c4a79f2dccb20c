/*
 * Plays the DollarRoll game of machine M56 at several frame rates with a player who keeps tapping,
 * and checks that the credits end up right. In each pass of the loop the lit bills decide which
 * button is tapped, and the offer is read from the view just before. Once the machine is idle, the
 * last offer and the balance are compared with the pay of the found round.
 */
#include "core/spin/CoreSpinResult.h"
#include "engine/core/Node.h"
#include "engine/view/Text.h"
#include "machine/PuzzleMachine.h"
#include "machine/bonus_views/PuzzleDollarRollController.h"
#include "tests/LongRun.h"
#include "tests/machine/BonusTriggers.h"
#include "tests/machine/TestMachine.h"
#include "ui/audio/AudioManager.h"
#include "userdata/CreditsManager.h"

namespace {

struct DollarRolls : TestMachine {
    // Walks the whole tree below the node, since the highlights may lie at any depth.
    int CountLitBills(engine::Node& node) {
        int count = node.Name() == "HighLight" && node.IsActive();
        for (engine::Node* child : node.Children())
            count += CountLitBills(*child);
        return count;
    }

    static std::uint64_t Number(engine::Node& view, const char* text) {
        // Keeps the digits alone, so "1,250" is read as 1250 and "X2" as 2. Without digits the
        // answer is 0, as stoull would throw on an empty string.
        std::string digits = view.FindDeep(text)->Get<engine::Text>()->text;
        std::erase_if(digits, [](char c) { return !std::isdigit(static_cast<unsigned char>(c)); });
        return digits.empty() ? 0 : std::stoull(digits);
    }

    // Press and release fall into separate frames, so a tap lasts two of them: 0.1 seconds at 20
    // frames a second.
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
        int framesPerSecond, rounds = 1;
    } games[] = {{"", "?", 60}, {"", "?", 144}, {"X2", "?", 20, 8}, {"", "~", 60}}; // the last: a single bill
    bool isMultiplied = false;                                                      // by a symbol of the spin
    for (const auto& [course, notCourse, framesPerSecond, rounds] : games) {
        const BonusTrigger trigger{
            .machine = "M56", .game = SmallGameState::DollarRoll, .course = course, .notCourse = notCourse};
        const double frame = 1.0 / framesPerSecond;
        for (const FoundRound& round : FindRounds(trigger, TimesOr("SEEDS", rounds))) {
            SCOPED_TRACE(testing::Message() << round.records.seed << ", frames a second " << framesPerSecond);
            EnterBefore(round, "M56", *this);
            engine::Node& view = machine.View()->GetNode().GetBelow<PuzzleDollarRollController>()->GetNode();
            const engine::Vec2 spin = machine.View()->GetNode().FindDeep("Spin")->WorldPosition();
            const std::uint64_t before = CreditsManager::Instance().Credits();

            machine.SpinButtonDown();
            std::uint64_t offered = 0;
            // Shared by the three loops below. If the game hangs, they end after 300 seconds of
            // the world's time and the check for the idle state fails.
            const double latest = world.clock.Time() + 300;
            while (!view.IsActive() && world.clock.Time() < latest)
                world.Frame(frame);
            while (view.IsActive() && world.clock.Time() < latest) {
                const bool isEnough = CountLitBills(view) > 1;
                // Read before the tap, because the tap may close the view; the value left at the
                // end is the offer that was taken.
                offered = Number(view, "Offer/Current") * Number(view, "Offer/Bet");
                Tap(view.Find(isEnough ? "Buttons/TakeOffer" : "Buttons/TryAgain")->WorldPosition(), frame);
                // Only while the board is open: afterwards the same spot would hit the spin button
                // itself.
                if (view.IsActive())
                    Tap(spin, frame);
            }
            while (machine.State != MachineState::Idle && world.clock.Time() < latest)
                world.Frame(frame);
            ASSERT_EQ(machine.State, MachineState::Idle);
            // The balance was taken before the spin, so the bet has to come off again.
            EXPECT_EQ(CreditsManager::Instance().Credits(), before - BonusTrigger::kBet + round.paid);
            isMultiplied |= view.FindDeep("Offer/BetName")->Get<engine::Text>()->text != "BET PER LINE";
            // The pay of the round includes the line wins of the spin, which the offer does not
            // cover.
            EXPECT_EQ(offered, round.paid - machine.GetCurSpinResult()->WinAmount);
            EXPECT_FALSE(AudioManager::IsPlayingSound(AudioType::M56_EndBGM));
        }
    }
    EXPECT_TRUE(isMultiplied);
}

} // namespace
