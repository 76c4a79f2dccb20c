#include "engine/animation/Tween.h"

#include "engine/core/Node.h"
#include "engine/core/Template.h"
#include "engine/core/World.h"

#include <gtest/gtest.h>

using namespace engine;

namespace {

class Wheel : public Component {
    COMPONENT(Wheel, Component)
public:
    Curve speed;
    std::vector<Curve> more;
    Gradient light;
};
COMPONENT_TYPE(Wheel, FIELD(speed), FIELD(more), FIELD(light))

TEST(Curve, IsSetByTemplatesAsEaseNumberOrPoints) {
    World world;
    world.content.SetReader([](const std::string&) -> std::optional<std::string> {
        return R"({"components": {"Wheel": {
          "speed": [[0, 0], [0.5, 2], [0.5, 1], [1, 0]],
          "more": ["InQuad", 3, [[0, 0, 0], [1, 1, 0]], [[0, 0, 0, 2], [1, 0]]],
          "light": ["#000000", [0.5, "#FF0000"], "#0000FF00"]}}})";
    });
    const Wheel* wheel = Instantiate("Wheel.json")->Clone()->Get<Wheel>();
    ASSERT_TRUE(world.content.Problems().empty());
    const struct {
        const Curve& curve;
        float time, value;
    } cases[] = {
        {wheel->speed, -1, 0}, // before the first point
        {wheel->speed, 0.25f, 1},
        {wheel->speed, 0.5f, 1}, // a jump
        {wheel->speed, 0.75f, 0.5f},
        {wheel->speed, 2, 0},
        {wheel->more[0], 0.5f, 0.25f},
        {wheel->more[1], 0.7f, 3},
        {wheel->more[2], 0.25f, 0.15625f}, // level at both ends
        {wheel->more[3], 0.5f, 0.25f},     // leaves steeply, arrives straight
    };
    for (const auto& c : cases)
        EXPECT_FLOAT_EQ(c.curve.At(c.time), c.value) << "case " << &c - cases;
    EXPECT_EQ(wheel->light.At(0.25f), (Color{128, 0, 0, 255}));
    EXPECT_EQ(wheel->light.At(0.75f), (Color{128, 0, 128, 128}));
}

TEST(Ease, FormsMirrorEachOther) {
    for (const EnumNames::Entry& entry : NamesOf(Ease()).Entries()) {
        const Ease ease = static_cast<Ease>(entry.value);
        EXPECT_EQ(At(ease, 0), 0) << entry.name;
        EXPECT_EQ(At(ease, 1), 1) << entry.name;
        EXPECT_NEAR(At(ease, 0.001f), 0, 0.02) << entry.name << " jumps at its start";
        EXPECT_NEAR(At(ease, 0.999f), 1, 0.02) << entry.name << " jumps at its end";
        if (entry.name.starts_with("InOut")) {
            EXPECT_NEAR(At(ease, 0.3f) + At(ease, 0.7f), 1, 1e-5) << entry.name;
        }
    }
    EXPECT_FLOAT_EQ(At(Ease::OutQuad, 0.5f), 0.75f);
    EXPECT_GT(At(Ease::OutBack, 0.6f), 1.05f);
    EXPECT_LT(At(Ease::InBack, 0.4f), -0.05f);
    EXPECT_FLOAT_EQ(At(Ease::OutBounce, 1.5f / 2.75f), 0.75f);
    EXPECT_FLOAT_EQ(At(Ease::OutElastic, 0.5f), 1.015625f);
}

struct Tweens : testing::Test {
    void Run(int frames) {
        while (frames-- > 0)
            world.Frame(1 / 16.0);
    }
    World world;
    Node* node = Node::Create("node");
    StepHost host;
    std::string log;
};

TEST_F(Tweens, MoveNodesForAsLongAsTheyExist) {
    Node* other = Node::Create("other");
    const Vec3 goal{100, 0, 0};
    host.Start(MoveTo(other, goal, 1, Ease::Linear));
    StepHandle doomed = host.Start(FadeTo(node, 0, 1));
    Run(8);
    EXPECT_FLOAT_EQ(other->GetPlace().position.x, 50);
    node->Destroy();
    Run(2);
    EXPECT_FALSE(doomed.IsRunning());
    Run(6);
    EXPECT_EQ(other->GetPlace().position, goal);
}

constexpr std::uint64_t kJackpot = 18'000'000'000'000'000'001u;

Step CountUp(std::string* log) {
    co_await Seconds(0.5);
    co_await Count(5, kJackpot, 1, [log](std::uint64_t value) { *log = std::to_string(value); });
    *log += " done";
    co_await Until([] { return false; });
}

TEST_F(Tweens, CompleteAtOnceWithTheLastValueAndAllThatFollows) {
    const std::string end = std::to_string(kJackpot) + " done";
    host.Start(CountUp(&log));
    Run(24);
    EXPECT_EQ(log, end);
    log.clear();

    StepHandle delayed = host.Start(CountUp(&log));
    delayed.Complete();
    EXPECT_EQ(log, end) << "without its delay";
    EXPECT_TRUE(delayed.IsRunning()) << "it waits for something that time does not bring";

    StepHandle half = host.Start(CountUp(&log));
    Run(12);
    const std::string shown = log;
    EXPECT_NE(shown, end);
    half.Stop();
    Run(12);
    EXPECT_EQ(log, shown) << "a stopped count stays where it is";
}

Step Pulse(Ref<Node> node) {
    for (;;) {
        co_await ScaleTo(node, {2, 2, 1}, 0.5f);
        co_await ScaleTo(node, {1, 1, 1}, 0.5f);
    }
}

TEST_F(Tweens, CompleteFromWithin) {
    StepHandle count;
    int calls = 0;
    count = host.Start(Count(0, 100, 1, [&count, &calls, this](std::uint64_t value) {
        log = std::to_string(value);
        ++calls;
        if (value > 50)
            count.Complete();
    }));
    Run(24);
    EXPECT_EQ(log, "100");
    EXPECT_FALSE(count.IsRunning());
    EXPECT_LT(calls, 16) << "the rest is left out";
}

TEST_F(Tweens, CompleteLeavesEndlessStepsRunning) {
    StepHandle pulse = host.Start(Pulse(node));
    pulse.Complete();
    EXPECT_TRUE(pulse.IsRunning());
}

TEST_F(Tweens, FollowPathsEvenly) {
    const Path corner = Path::Through({{0, 0}, {30, 0}, {30, 10}});
    EXPECT_EQ(corner.At(0.5f), (Vec2{20, 0}));
    EXPECT_EQ(corner.At(0.875f), (Vec2{30, 5}));
    const Path arc = Path::Bezier({{0, 0}, {50, 100}, {100, 0}});
    EXPECT_NEAR(arc.At(0.5f).x, 50, 0.01);
    EXPECT_NEAR(arc.At(0.5f).y, 50, 0.01);
    EXPECT_EQ(arc.At(1), (Vec2{100, 0}));
    EXPECT_EQ(Path::Through({{7, 7}}).At(0.5f), (Vec2{7, 7}));

    node->SetPosition({1000, 0, 0});
    Node* coin = Node::Create("coin", node);
    host.Start(MoveAlong(coin, corner, 1, Ease::Linear));
    Run(8);
    EXPECT_EQ(coin->WorldPosition(), (Vec2{20, 0})) << "whatever its parent";
}

} // namespace
