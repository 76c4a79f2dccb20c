#include "engine/widgets/ScrollView.h"

#include "engine/core/Node.h"
#include "engine/core/Template.h"
#include "engine/core/World.h"
#include "engine/view/Button.h"
#include "engine/view/Image.h"

#include <gtest/gtest.h>

using namespace engine;

namespace {

constexpr double kFrame = 1 / 64.0;

struct ScrollViewTest : testing::Test {
    ScrollViewTest() {
        world.content.SetReader([](const std::string&) {
            return R"({ "name": "List", "size": [400, 500], "clip": true,
                "components": { "Image": {}, "ScrollView": { "content": "Content", "horizontal": false } },
                "children": [ { "name": "Content", "size": [400, 2000], "anchor": [0.5, 1], "pivot": [0.5, 1],
                    "children": [ { "name": "Button", "anchor": [0.5, 1], "position": [0, -250], "size": [200, 80],
                        "components": { "Image": {}, "Button": {} } } ] } ] })";
        });
        view = Instantiate("List.json")->Get<ScrollView>();
        world.Frame(kFrame);
    }

    float Y() const { return view->Position().y; }

    // The finger goes down at a point and up by so much a frame.
    void Drag(Vec2 from, float step, int frames) {
        world.input.Press(from);
        world.Frame(kFrame);
        for (int i = 1; i <= frames; ++i) {
            world.input.Move(from + Vec2{0, step * static_cast<float>(i)});
            world.Frame(kFrame);
        }
    }
    void LetGo() {
        world.input.Release({});
        world.Frame(kFrame);
    }
    void Settle() {
        for (int i = 0; i < 400; ++i)
            world.Frame(kFrame);
    }

    World world;
    ScrollView* view;
};

TEST_F(ScrollViewTest, FollowsTheFingerAndRunsOutAfterAFlick) {
    Drag({0, -200}, 20, 10);
    EXPECT_EQ(Y(), 180) << "from where the drag began";
    LetGo();
    EXPECT_GT(view->Velocity().y, 900);
    Settle();
    const float end = Y();
    EXPECT_GT(end, 180 + 450);
    EXPECT_EQ(view->Velocity().y, 0);

    view->SetPosition({});
    Drag({0, -200}, 20, 10);
    LetGo();
    Settle();
    EXPECT_EQ(Y(), end) << "the same frames lead to the same place";

    view->SetPosition({});
    Drag({0, -200}, 20, 10);
    for (int i = 0; i < 20; ++i)
        world.Frame(kFrame);
    LetGo();
    Settle();
    EXPECT_NEAR(Y(), 180, 2) << "a finger that rests before it lifts does not flick";
}

TEST_F(ScrollViewTest, RunsEquallyFarAtAnyFrameRate) {
    float ends[2];
    for (int i = 0; i < 2; ++i) {
        view->SetPosition({0, 100});
        view->SetVelocity({0, 1600});
        for (int frame = 0; frame < (i == 0 ? 300 : 1200); ++frame)
            world.Frame(i == 0 ? 1 / 32.0 : 1 / 128.0);
        ends[i] = Y();
    }
    EXPECT_NEAR(ends[0], 900, 6);
    EXPECT_NEAR(ends[1], ends[0], 1);
}

TEST_F(ScrollViewTest, ComesBackFromBeyondItsEnds) {
    Drag({0, 200}, -20, 15);
    EXPECT_LT(Y(), -50);
    EXPECT_GT(Y(), -160) << "it follows less and less";
    const float beyond = Y();
    LetGo();
    world.input.Press({0, 0});
    world.Frame(kFrame);
    world.input.Move({0, 20});
    world.Frame(kFrame);
    EXPECT_NEAR(Y(), beyond, 25) << "caught on its way back it does not jump";
    LetGo();
    Settle();
    EXPECT_NEAR(Y(), 0, 0.01);

    view->GetNode().SetSize({0, 500});
    view->OnBeginDrag({0, 0});
    view->OnDrag({0, 30});
    EXPECT_EQ(view->Position().x, 0) << "behind a window without width";
    EXPECT_NEAR(Y(), 30, 0.01);
    view->OnEndDrag({0, 30});
    view->GetNode().SetSize({400, 500});

    view->ends = ScrollEnds::Clamped;
    Drag({0, 200}, -20, 15);
    EXPECT_EQ(Y(), 0);
    LetGo();
    view->SetVelocity({0, 100000});
    Settle();
    EXPECT_EQ(Y(), 1500);

    view->GetNode().Find("Content")->SetSize({400, 300});
    Settle();
    EXPECT_EQ(Y(), 0) << "short content rests by its pivot";
}

TEST_F(ScrollViewTest, LetsButtonsOnItClick) {
    int clicks = 0;
    Button* button = view->GetNode().GetBelow<Button>();
    button->clicked.Add(view, [&] { ++clicks; });
    const auto tap = [&] {
        const Vec2 point = button->GetNode().WorldPosition();
        world.input.Press(point);
        world.Frame(kFrame);
        world.input.Move(point + Vec2{3, 5});
        world.input.Release(point + Vec2{3, 5});
        world.Frame(kFrame);
    };
    tap();
    EXPECT_EQ(clicks, 1);
    Drag({0, 0}, 5, 10);
    LetGo();
    EXPECT_EQ(clicks, 1) << "a drag that began on the button";
    EXPECT_GT(Y(), 20);

    view->SetVelocity({0, 500});
    tap();
    EXPECT_EQ(clicks, 1) << "a touch stops the running list, no more";
    EXPECT_EQ(view->Velocity().y, 0);
    tap();
    EXPECT_EQ(clicks, 2);
}

TEST_F(ScrollViewTest, StaysWithItsFingerWhenAnotherTaps) {
    Drag({0, 0}, 20, 5); // from the button on it
    const float before = Y();
    world.input.Press({150, 200}, 1);
    world.Frame(kFrame);
    world.input.Release({150, 200}, 1);
    world.input.Move({0, 120});
    world.Frame(kFrame);
    EXPECT_EQ(Y(), before + 20);
}

TEST_F(ScrollViewTest, ObeysWheelAndCode) {
    int changes = 0;
    view->scrolled.Add(view, [&] { ++changes; });
    EXPECT_EQ(view->NormalizedPosition(), (Vec2{0, 1}));
    view->SetNormalizedPosition({0, 0.5f});
    world.Frame(kFrame);
    EXPECT_EQ(Y(), 750);
    EXPECT_EQ(changes, 1);
    world.Frame(kFrame);
    EXPECT_EQ(changes, 1);

    world.input.Wheel({0, 0}, {0, -1});
    world.input.Wheel({0, 0}, {0, -1});
    Settle();
    EXPECT_NEAR(Y(), 990, 0.01);
    const int before = changes;
    Settle();
    EXPECT_EQ(changes, before);
    for (int i = 0; i < 20; ++i)
        world.input.Wheel({0, 0}, {0, -1});
    Settle();
    EXPECT_NEAR(Y(), 1500, 0.01);
    view->SetVelocity({0, -800});
    world.Frame(kFrame);
    view->Stop();
    const float stopped = Y();
    Settle();
    EXPECT_EQ(Y(), stopped);
}

} // namespace
