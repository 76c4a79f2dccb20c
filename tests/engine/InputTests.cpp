#include "engine/core/Node.h"
#include "engine/core/World.h"
#include "engine/view/Button.h"
#include "engine/view/Image.h"

#include <gtest/gtest.h>

#include <random>

using namespace engine;

namespace {

std::string story;

std::string Told() {
    return std::exchange(story, "");
}

// Tells what it hears, a letter an event; the letters are capital on nodes whose name is.
class Listener : public TouchTarget {
    COMPONENT(Listener, TouchTarget)
public:
    void OnEnter() override { Tell("e"); }
    void OnExit() override { Tell("x"); }
    void OnPress(Vec2 /*point*/) override { Tell("p"); }
    void OnRelease(Vec2 /*point*/) override { Tell("r"); }
    void OnClick() override { Tell("c"); }
    bool TakesDrag(Vec2 movement) const override {
        return (movement.x != 0 && dragged.x != 0) || (movement.y != 0 && dragged.y != 0);
    }
    void OnBeginDrag(Vec2 /*point*/) override { Tell("<"); }
    void OnDrag(Vec2 /*point*/) override { Tell("-"); }
    void OnEndDrag(Vec2 /*point*/) override { Tell(">"); }

    Vec2 dragged; // the axes on which it takes drags

private:
    void Tell(const char* what) { story += GetNode().Name() + what + " "; }
};
COMPONENT_TYPE(Listener)

struct InputTest : testing::Test {
    InputTest() { Told(); }

    static Listener* Make(const char* name, Node* parent, Vec2 position, Vec2 size) {
        Node* node = Node::Create(name, parent);
        node->SetPosition({position.x, position.y, 0});
        node->SetSize(size);
        node->Add<Image>();
        return node->Add<Listener>();
    }

    void Frame() { world.Frame(1 / 64.0); }

    World world;
};

TEST_F(InputTest, TellsTheTargetUnderTheTouch) {
    Make("a", nullptr, {0, 0}, {200, 100});
    Make("b", nullptr, {0, -200}, {200, 100});
    Make("shrunk to nothing", nullptr, {0, 0}, {200, 100})->GetNode().SetScale({0, 0, 1});
    world.input.Press({0, 0});
    world.input.Release({5, 5});
    Frame();
    EXPECT_EQ(Told(), "ae ap ar ac ") << "a tap may lie within one frame";

    world.input.Press({0, 0});
    world.input.Move({0, -200});
    Frame();
    EXPECT_EQ(Told(), "ap ax ") << "nothing else is entered while the finger is down";
    world.input.Release({0, -200});
    Frame();
    EXPECT_EQ(Told(), "ar be ") << "slid off: no click";
    world.input.Move({900, 0});
    Frame();
    EXPECT_EQ(Told(), "bx ");

    world.input.Press({0, 49});
    world.input.Release({0, 55});
    Frame();
    EXPECT_EQ(Told(), "ae ap ar ac ax ") << "a finger at the edge may stray";
}

TEST_F(InputTest, GivesDragsToTheNearestTargetThatTakesThem) {
    Listener* outer = Make("outer", nullptr, {0, 0}, {800, 800});
    outer->dragged = {1, 0};
    Listener* inner = Make("inner", &outer->GetNode(), {0, 0}, {600, 600});
    inner->dragged = {0, 1};
    Make("button", &inner->GetNode(), {0, 0}, {100, 100});

    const auto drag = [&](Vec2 to) {
        world.input.Press({0, 0}, 1);
        Frame();
        world.input.Move(to * 0.02f, 1);
        Frame();
        world.input.Move(to, 1);
        Frame();
        world.input.Move(to * 2, 1);
        Frame();
        world.input.Release(to * 2, 1);
        Frame();
        return Told();
    };
    EXPECT_EQ(drag({10, 100}), "buttone buttonp buttonx buttonr inner< inner- inner> ");
    EXPECT_EQ(drag({100, 10}), "buttone buttonp buttonx buttonr outer< outer- outer> ");

    world.input.Press({200, 200}, 2);
    Frame();
    Told();
    EXPECT_EQ(drag({10, 100}), "buttone buttonp buttonx buttonr ") << "another finger holds it";
    world.input.Move({200, 230}, 2);
    Frame();
    Told();
    EXPECT_EQ(drag({10, 100}), "buttone buttonp buttonx buttonr ") << "it follows another finger";
    world.input.Release({200, 230}, 2);
    Frame();
    Told();

    outer->SetEnabled(false);
    EXPECT_EQ(drag({100, 10}), "buttone buttonp buttonx buttonr inner< inner- inner> ")
        << "better across than not at all";
    inner->SetEnabled(false);
    EXPECT_EQ(drag({20, 10}), "buttone buttonp buttonr buttonc buttonx ") << "nobody scrolls, so it is a tap";
}

TEST_F(InputTest, ForgetsTargetsThatAreGoneHiddenOrCovered) {
    const auto tapWhile = [&](const std::function<void(Listener&)>& change) {
        Listener* target = Make("a", nullptr, {0, 0}, {100, 100});
        world.input.Press({0, 0});
        Frame();
        change(*target);
        Frame();
        world.input.Release({0, 0});
        Frame();
        world.Clear();
        Frame();
        const std::string told = Told();
        return told.substr(std::min<std::size_t>(told.size(), 6));
    };
    EXPECT_EQ(tapWhile([](Listener&) {}), "ar ac ");
    EXPECT_EQ(tapWhile([](Listener& target) { target.GetNode().Destroy(); }), "");
    EXPECT_EQ(tapWhile([](Listener& target) { target.Destroy(); }), "");
    EXPECT_EQ(
        tapWhile([&](Listener& target) {
            target.GetNode().SetActive(false);
            Frame();
            target.GetNode().SetActive(true);
        }),
        "ae ")
        << "shown again it is hovered like anything that is new";
    EXPECT_EQ(tapWhile([](Listener&) { Make("b", nullptr, {0, 0}, {100, 100}); }), "ar ax be ");
    EXPECT_EQ(tapWhile([&](Listener&) { world.input.Pause(); }), "ar ax ");
}

TEST_F(InputTest, KeepsFingersApart) {
    Make("a", nullptr, {-200, 0}, {100, 100});
    Make("b", nullptr, {200, 0}, {100, 100});
    world.input.Press({-200, 0}, 1);
    world.input.Press({200, 0}, 2);
    world.input.Press({-200, 0}, 3);
    Frame();
    EXPECT_EQ(Told(), "ae ap be bp ") << "a control serves one finger at a time";
    ASSERT_EQ(world.input.Touches().size(), 3u);
    EXPECT_TRUE(world.input.HasTouchBegun());
    world.input.Release({-200, 0}, 3);
    world.input.Move({201, 0}, 2);
    Frame();
    const std::vector<Touch>& touches = world.input.Touches();
    EXPECT_EQ(touches[0].phase, TouchPhase::Resting);
    EXPECT_EQ(touches[1].phase, TouchPhase::Moved);
    EXPECT_EQ(touches[2].phase, TouchPhase::Ended);
    world.input.Release({200, 0}, 2);
    Frame();
    EXPECT_EQ(Told(), "br bc bx ");

    world.input.Release({-200, 0}, 1);
    Frame();
    Frame();
    EXPECT_TRUE(touches.empty());
    world.input.Press({500, 0});
    world.input.Release({500, 0});
    Frame();
    EXPECT_TRUE(world.input.HasTouchBegun()) << "the quickest tap can be seen";
    Frame();
    EXPECT_EQ(touches.at(0).phase, TouchPhase::Ended);
    Frame();
    EXPECT_TRUE(touches.empty());

    world.input.Press({-200, 0}, 1);
    world.input.Pause();
    Frame();
    Told();
    world.input.Move({-199, 0}, 1);
    world.input.Release({-199, 0}, 1);
    Frame();
    EXPECT_EQ(Told(), "") << "only the mouse hovers";
}

TEST_F(InputTest, CanBeSwitchedOffForAWholeWindow) {
    Listener* window = Make("window", nullptr, {0, 0}, {500, 500});
    Listener* button = Make("button", &window->GetNode(), {0, 0}, {100, 100});
    TouchGroup* group = window->GetNode().Add<TouchGroup>();
    EXPECT_EQ(world.input.TargetAt({0, 0}), &button->GetNode());
    group->takesTouches = false;
    EXPECT_EQ(world.input.TargetAt({0, 0}), nullptr);
    world.input.Press({0, 0});
    world.input.Release({0, 0});
    Frame();
    EXPECT_EQ(Told(), "");
}

// Whatever a control does to itself and others while it is touched, nothing breaks.
class Rascal : public TouchTarget {
    COMPONENT(Rascal, TouchTarget)
public:
    static inline std::vector<Ref<Rascal>> all;
    static inline std::mt19937 dice;
    static inline int deeds = 0;

    void OnCreate() override { all.emplace_back(this); }
    void OnEnter() override { Mischief(); }
    void OnExit() override { Mischief(); }
    void OnPress(Vec2 /*point*/) override { Mischief(); }
    void OnRelease(Vec2 /*point*/) override { Mischief(); }
    void OnClick() override { Mischief(); }
    bool TakesDrag(Vec2 /*movement*/) const override { return _takesDrag; }
    void OnBeginDrag(Vec2 /*point*/) override { Mischief(); }
    void OnDrag(Vec2 /*point*/) override { Mischief(); }
    void OnEndDrag(Vec2 /*point*/) override { Mischief(); }
    void OnType(const std::string& /*text*/) override { Mischief(); }
    void OnFocusEnd() override { Mischief(); }
    bool OnWheel(Vec2 /*notches*/) override {
        Mischief();
        return dice() % 2 == 0;
    }

private:
    void Mischief() {
        ++deeds;
        Rascal* other = all[dice() % all.size()];
        if (!other)
            return;
        switch (dice() % 12) {
        case 0:
            return other->GetNode().SetActive(dice() % 3 != 0);
        case 1:
            return other->GetNode().Destroy();
        case 2:
            return other->Destroy();
        case 3:
            return other->SetEnabled(dice() % 3 != 0);
        case 4:
            return other->GetNode().SetParent(&GetNode());
        case 5:
            return World::Current().input.SetFocus(other);
        case 6:
            other->GetNode().Clone();
        }
    }

    bool _takesDrag = dice() % 2 == 0;
};
COMPONENT_TYPE(Rascal)

TEST_F(InputTest, SurvivesWhateverControlsDo) {
    Rascal::all.clear();
    std::mt19937& dice = Rascal::dice;
    const auto point = [&] { return Vec2{float(dice() % 600) - 300, float(dice() % 600) - 300}; };
    for (int i = 0; i < 20'000; ++i) {
        if (i % 100 == 0) {
            world.Clear();
            for (int j = 0; j < 12; ++j) {
                const Vec2 position = point();
                Make("rascal", nullptr, position, {200, 200})->GetNode().Add<Rascal>();
            }
        }
        const int finger = dice() % 3;
        switch (dice() % 8) {
        case 0:
        case 1:
            world.input.Press(point(), finger);
            break;
        case 2:
        case 3:
            world.input.Release(point(), finger);
            break;
        case 4:
            world.input.Wheel(point(), {0, 1});
            break;
        case 5:
            world.input.Type("x");
            break;
        case 6:
            dice() % 10 == 0 ? world.input.Pause() : world.input.Back();
            break;
        default:
            world.input.Move(point(), finger);
        }
        if (dice() % 3 == 0)
            Frame();
    }
    EXPECT_GT(Rascal::deeds, 5000);
}

} // namespace
