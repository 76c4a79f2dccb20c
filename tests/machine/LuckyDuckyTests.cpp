/*
 * Checks two pieces of movement without a machine: a row of ducks that swims round and round, and
 * a node that turns towards the origin. The row is plain arithmetic on places, while the node
 * needs a frame of the world to turn.
 */
#include "engine/core/Node.h"
#include "engine/core/World.h"
#include "machine/bonus_views/PuzzleLuckyDucky.h"
#include "machine/bonus_views/WheelTransformController.h"

#include <gtest/gtest.h>

#include <cmath>

using namespace engine;

namespace {

constexpr std::size_t kDucks = 6;
constexpr float kPond = 580; // room for gaps of 100

// Those that come back keep their distance to the others, also after a frame in which they swam for laps.
TEST(DuckRow, KeepsItsDistances) {
    const DuckRow row(kPond, kDucks);
    for (const auto& frames :
         {std::vector<float>{30, 30, 30, 30}, {100}, {99.5f, 1}, {250}, {615}, {40'000, 7}}) {
        SCOPED_TRACE(frames.front());
        std::vector<float> places;
        for (std::size_t duck = 0; duck < kDucks; ++duck) {
            places.push_back(row.Start(duck));
            for (const float way : frames) {
                const float before = places.back();
                // Swim moves the place it is given and tells whether the duck had to come back:
                // from 150 a way of 100 reaches 250 and does, a way of 99 does not.
                EXPECT_EQ(row.Swim(places.back(), way), before + way >= 250);
            }
        }
        // Ducks that came back are now behind the others, so neighbours are found by sorting.
        std::ranges::sort(places);
        EXPECT_LT(places.back(), 250);
        for (std::size_t duck = 1; duck < kDucks; ++duck)
            EXPECT_NEAR(places[duck] - places[duck - 1], 100, 0.01);
    }
}

// From all sides, and with its feet down.
TEST(WheelTransformController, PointsToItsPlace) {
    World world;
    Node& ground = *Node::Create("ground");
    // The tilted parent makes local and world directions differ, so a turn computed in the wrong
    // one shows.
    ground.SetRotation({0, 0, 30});
    Node& node = *Node::Create("node", &ground);
    node.Add<WheelTransformController>();
    for (const Vec2 place : {Vec2{100, 0}, {-100, 20}, {60, -80}, {-60, 80}}) {
        node.SetWorldPosition(place);
        world.Frame(0.1);
        const Matrix& turn = node.ToWorld();
        // The x axis must point from the place to the origin: at (60, -80), which is 100 away, it
        // is (-0.6, 0.8).
        EXPECT_NEAR(turn.x.x, -place.x / std::hypot(place.x, place.y), 1e-4);
        EXPECT_NEAR(turn.x.y, -place.y / std::hypot(place.x, place.y), 1e-4);
        // A mere turn would put the node upside down on the right-hand side, so it has to be
        // mirrored there.
        EXPECT_GT(turn.y.y, 0);
    }
}

} // namespace
