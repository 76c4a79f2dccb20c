/*
 * Throws a single die in a world of its own, then plays the DoubleDices game of machine M67 with
 * long touches. The first test runs the steps for rolling and collecting to their end at three
 * frame rates and looks at the cube after each. The second holds the roll button twice and reads
 * its caption after each release.
 */
#include "engine/core/Node.h"
#include "engine/core/Template.h"
#include "engine/core/World.h"
#include "engine/view/Button.h"
#include "engine/view/Text.h"
#include "machine/PuzzleMachine.h"
#include "machine/bonus_views/PuzzleDice.h"
#include "tests/machine/BonusTriggers.h"
#include "tests/machine/TestMachine.h"
#include "ui/effects/DiceCube.h"

using namespace engine;

namespace {

// Whichever way it flies, at any frame rate, and also when it has joined the others.
TEST(PuzzleDice, ShowsTheFaceThatWasDrawn) {
    World world;
    world.content.SetReader(ReadMachine("M67"));
    PuzzleDice& die = *Instantiate("Game/M67/Die.json")->Get<PuzzleDice>();
    const DiceCube& cube = *die.GetNode().GetBelow<DiceCube>();
    for (const double frame : {1 / 20.0, 1 / 60.0, 1 / 7.0}) {
        for (int throws = 0; throws < 36; ++throws) {
            // Thirty-six throws pair each of 6 faces with each of 6 ways: throw 13 gives face 2 in
            // way 3, and being odd it is slow. The same die is used throughout, so a throw starts
            // from where the last one was collected.
            const int face = throws % 6 + 1, way = throws / 6 + 1;
            SCOPED_TRACE(testing::Message() << face << " in way " << way);
            const auto play = [&](Step step) {
                const StepHandle motion = die.Start(std::move(step));
                for (const double latest = world.clock.Time() + 9; motion.IsRunning();) {
                    world.Frame(frame);
                    ASSERT_LT(world.clock.Time(), latest);
                }
            };
            play(die.Roll(face, way, /*isSlow=*/throws % 2));
            EXPECT_EQ(cube.Top(), face);
            play(die.Collect({300, 200}));
            EXPECT_EQ(cube.Top(), face);
            const Vec2 place = cube.GetNode().WorldPosition();
            EXPECT_NEAR(place.x, 300, 0.1);
            EXPECT_NEAR(place.y, 200, 0.1);
            // The two angles may differ from 0 as long as they cancel each other out.
            EXPECT_NEAR(cube.rotation.y + cube.tumble.y, 0, 0.001) << "it lies askew";
        }
    }
}

TEST_F(TestMachine, RollsDiceByItselfFromOneLongTouchToTheNext) {
    const BonusTrigger game{"M67", SmallGameState::DoubleDices};
    world.content.SetReader(ReadMachine(game.machine));
    EnterBefore(FindRounds(game, 1).front(), game.machine, *this);
    machine.SpinButtonDown();
    Node& roll = *machine.View()->GetNode().FindDeep("DoubleDices/Place/Roll");
    const double latest = world.clock.Time() + 60;
    // The button can be visible before it takes touches, so both are awaited.
    while (!roll.IsActive() || !roll.Get<Button>()->interactable) {
        Play(0.1);
        ASSERT_LT(world.clock.Time(), latest);
    }
    for (const char* offered : {"STOP", "ROLL"}) { // both during the first roll
        // Held for a full second to count as a long touch. The first turns the caption to "STOP",
        // the second back to "ROLL".
        world.input.Press(roll.WorldPosition());
        Play(1);
        world.input.Release(roll.WorldPosition());
        Play(0.1);
        EXPECT_EQ(roll.GetBelow<Text>()->text, offered);
    }
}

} // namespace
