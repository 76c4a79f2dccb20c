#include "engine/core/Node.h"
#include "engine/core/World.h"
#include "engine/particles/ParticleSystem.h"
#include "engine/view/Painter.h"

#include <gtest/gtest.h>

#include <cmath>

using namespace engine;

namespace {

// The middle of each particle that the screen would show.
std::vector<Vec2> Shown(const World& world) {
    Painter painter;
    painter.Paint(world, {{1, 0}, {0, -1}, {}}, {{-2000, -2000}, {2000, 2000}});
    std::vector<Vec2> result;
    for (const Painter::Batch& batch : painter.Batches()) {
        for (std::size_t i = 0; i < batch.vertices.size(); i += 4) {
            const Vec2 middle = (batch.vertices[i].position + batch.vertices[i + 2].position) * 0.5f;
            result.push_back({middle.x, -middle.y});
        }
    }
    return result;
}

void Play(World& world, double seconds, double frame = 1 / 16.0) {
    for (double time = 0; time < seconds; time += frame)
        world.Frame(frame);
}

TEST(Particles, FlyTheSameWayInEveryRunAndAnyFrames) {
    std::vector<Vec2> shown[2];
    for (int i = 0; i < 2; ++i) {
        World world;
        ParticleSystem* sparks = Node::Create("sparks")->Add<ParticleSystem>();
        sparks->rate = 16;
        sparks->bursts = {{0, 3}, {0.5f, 4}};
        sparks->loop = true;
        Play(world, 2.75, i == 0 ? 1 / 64.0 : 0.25);
        shown[i] = Shown(world);
    }
    ASSERT_EQ(shown[0].size(), 16u + 3 + 4) << "a second's rate and the bursts at 2 and 2.5 seconds";
    ASSERT_EQ(shown[0].size(), shown[1].size());
    for (std::size_t i = 0; i < shown[0].size(); ++i) {
        EXPECT_NEAR(shown[0][i].x, shown[1][i].x, 0.01) << i;
        EXPECT_NEAR(shown[0][i].y, shown[1][i].y, 0.01) << i;
    }
}

struct Sparks : testing::Test {
    World world;
    Node* node = Node::Create("sparks");
    ParticleSystem* sparks = node->Add<ParticleSystem>();
    int ends = 0;
};

TEST_F(Sparks, EndOnceWhenTheLastIsGone) {
    sparks->onEnd.Add(sparks, [this] { ++ends; });
    sparks->bursts = {{0, 5}};
    sparks->duration = 0.25f;
    sparks->life = {0.5f, 1};
    Play(world, 0.5);
    EXPECT_EQ(Shown(world).size(), 5u);
    Play(world, 5);
    EXPECT_FALSE(sparks->IsPlaying());
    EXPECT_EQ(ends, 1);

    sparks->Play();
    Play(world, 0.5);
    node->SetActive(false);
    Play(world, 5);
    EXPECT_EQ(ends, 1) << "hiding tells nobody";
    node->SetActive(true);
    world.Frame(100);
    EXPECT_EQ(ends, 2) << "in one frame";
}

TEST_F(Sparks, FallSlowDownAndStayBehind) {
    sparks->bursts = {{0, 1}};
    sparks->life = {10, 10};
    sparks->speed = {100, 100};
    sparks->direction = {90, 90};
    Play(world, 2);
    EXPECT_NEAR(Shown(world)[0].y, 200, 0.01);
    sparks->gravity = 50;
    EXPECT_NEAR(Shown(world)[0].y, 200 - 100, 0.01);
    sparks->drag = 1;
    const float slowed = 1 - std::exp(-2.0f);
    EXPECT_NEAR(Shown(world)[0].y, 100 * slowed - 50 * (2 - slowed), 0.01);

    node->SetPosition({1000, 0, 0});
    EXPECT_NEAR(Shown(world)[0].x, 1000, 0.01);
    sparks->Clear();
    sparks->inWorld = true;
    sparks->Play();
    Play(world, 1);
    node->SetPosition({0, 0, 0});
    node->SetRotation({0, 0, 90});
    EXPECT_NEAR(Shown(world)[0].x, 1000, 0.01);
}

} // namespace
