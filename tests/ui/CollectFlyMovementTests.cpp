/*
 * Checks when a flight of pictures calls back, and that it does so once. The fixture plays frames
 * until the call comes and measures the time, while the second test changes the scene in
 * mid-flight.
 */
#include "ui/effects/CollectFlyMovement.h"

#include "engine/core/Node.h"
#include "tests/WindowGame.h"

using namespace engine;

namespace {

struct CollectFlights : WindowGame {
    // Seconds from now until it is called.
    double Fly(float share) {
        int ends = 0;
        CollectFlyMovement::TryStartMove(
            "Images/UI/coin", [&ends] { ++ends; }, *target, share);
        const double start = world.clock.Time();
        // Gives up after 3 seconds, so a call that never comes fails the test instead of hanging
        // it.
        while (ends == 0 && world.clock.Time() < start + 3)
            world.Frame(1 / 64.0);
        const double end = world.clock.Time();
        // Another second would reveal a second call.
        Play(1);
        EXPECT_EQ(ends, 1);
        return end - start;
    }

    const Node* const target = Node::Create("target");
};

TEST_F(CollectFlights, TellWhenTheLastPictureIsThere) {
    EXPECT_NEAR(Fly(1), 1.1, 0.06);
    EXPECT_NEAR(Fly(0.5), 0.9, 0.06);
}

TEST_F(CollectFlights, TellTheirEndAlsoIfTheSceneGoesOrDoesNotOfferThem) {
    int ends = 0;
    const auto fly = [&] {
        CollectFlyMovement::TryStartMove(
            "Images/UI/coin", [&ends] { ++ends; }, *Node::Create("target"), 1);
    };
    fly();
    Play(0.3);
    EXPECT_EQ(ends, 0);
    world.scenes.Open("Splash");
    Play(0.1);
    EXPECT_EQ(ends, 1);
    // No frame runs between this and the check: the call must come at once.
    fly();
    EXPECT_EQ(ends, 2);
    Play(2);
    EXPECT_EQ(ends, 2);
}

} // namespace
