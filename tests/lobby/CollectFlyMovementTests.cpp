/*
 * Checks the flights of collected pictures: the shape of their path, and that the callback at
 * their end comes exactly once, at the right time, even if no flight is possible.
 */
#include "lobby/CollectFlyMovement.h"

#include "engine/core/Node.h"
#include "tests/WindowGame.h"

#include <cmath>
#include <set>

using namespace engine;

namespace {

TEST(CollectFlyMovement, FliesInAnArcToItsTarget) {
    TestGame game;
    std::set<float> bends;
    for (int i = 0; i < 100; ++i) {
        const Path path = CollectFlyMovement::getMovePath({0, 0}, {600, 800});
        EXPECT_EQ(path.At(0), (Vec2{0, 0}));
        EXPECT_EQ(path.At(1), (Vec2{600, 800}));

        // Start and target are the same, so there is no direction to bend away from. The path must
        // still leave the spot, straight up or down by 49 to 100.
        const Path upAndDown = CollectFlyMovement::getMovePath({300, 0}, {300, 0});
        const Vec2 turn = upAndDown.At(0.5f);
        EXPECT_EQ(turn.x, 300) << "there is no way along which it could be drawn";
        EXPECT_GE(std::abs(turn.y), 49);
        EXPECT_LE(std::abs(turn.y), 100);
        bends.insert(turn.y);
    }
    // The bend is drawn by chance; more than 20 different ones in 100 paths show that it varies.
    EXPECT_GT(bends.size(), 20u);
}

struct CollectFlights : WindowGame {
    // Seconds from now until it is called.
    double Fly(float share) {
        int ends = 0;
        CollectFlyMovement::TryStartMove("Images/UI/coin", [&ends] { ++ends; }, *target, share);
        const double start = world.clock.Time();
        // Gives up after 3 seconds, so a lost callback fails the test and does not hang it. The
        // second played afterwards would reveal another call.
        while (ends == 0 && world.clock.Time() < start + 3)
            world.Frame(1 / 64.0);
        const double end = world.clock.Time();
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
        CollectFlyMovement::TryStartMove("Images/UI/coin", [&ends] { ++ends; }, *Node::Create("target"), 1);
    };
    fly();
    Play(0.3);
    EXPECT_EQ(ends, 0);
    // The scene goes in mid-flight and the callback still comes. In Splash the next flight calls
    // it at once, before any frame is played.
    world.scenes.Open("Splash");
    Play(0.1);
    EXPECT_EQ(ends, 1);
    fly();
    EXPECT_EQ(ends, 2);
    Play(2);
    EXPECT_EQ(ends, 2);
}

} // namespace
