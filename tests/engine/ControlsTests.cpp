#include "engine/core/Node.h"
#include "engine/core/Template.h"
#include "engine/core/World.h"
#include "engine/view/Button.h"
#include "engine/view/Image.h"
#include "engine/widgets/Slider.h"
#include "engine/widgets/Toggle.h"

#include <gtest/gtest.h>

using namespace engine;

namespace {

constexpr double kFrame = 1 / 64.0;

// What templates call.
class Diary : public Component {
    COMPONENT(Diary, Component)
public:
    std::string Read() { return std::exchange(_text, ""); }

private:
    void OnClick(const std::string& name) { _text += name + " "; }
    void OnLongPress() { _text += "long "; }
    void OnSwitch(bool isOn) { _text += isOn ? "on " : "off "; }
    void OnSlide(int value) { _text += std::to_string(value) + " "; }
    std::string _text;
};
COMPONENT_TYPE(Diary, OPERATION(OnClick), OPERATION(OnLongPress), OPERATION(OnSwitch), OPERATION(OnSlide))

struct Controls : testing::Test {
    Node* Make(const std::string& json) {
        world.content.SetReader([json](const std::string&) { return json; });
        Node* node = Instantiate("Controls.json");
        EXPECT_EQ(world.content.Problems(), std::vector<std::string>());
        diary = node->Get<Diary>();
        world.Frame(kFrame);
        return node;
    }
    void Run(int frames) {
        while (frames-- > 0)
            world.Frame(kFrame);
    }
    void Tap(const Node* node) {
        world.input.Press(node->WorldPosition());
        world.input.Release(node->WorldPosition());
        Run(1);
    }

    World world;
    Diary* diary = nullptr;
};

TEST_F(Controls, ButtonsGiveWayAndComeBack) {
    Node* node = Make(R"({ "name": "Button", "size": [200, 100],
        "components": { "Image": { "sprite": "up", "color": "#FF8000" }, "Diary": {},
            "Button": { "onClick": [["OnClick", "hi"]], "onLongPress": ["OnLongPress"], "longPressSeconds": 0.5,
                "hoverSprite": "over", "pressedSprite": "down" } } })");
    Button* button = node->Get<Button>();
    const Image* image = node->Get<Image>();
    const auto lowerEdge = [&] { return node->ToWorld().Apply(node->LocalRect().min).y; };

    world.input.Press({0, 49});
    Run(1);
    EXPECT_LT(lowerEdge(), -50.5f) << "in the frame of the press";
    EXPECT_EQ(image->sprite, "down");
    Run(6);
    EXPECT_FLOAT_EQ(lowerEdge(), -50 * 0.97f - 5);
    node->SetPosition({0, 30, 0}); // an animation plays on
    world.input.Release({0, 49});
    Run(1);
    EXPECT_EQ(diary->Read(), "hi ") << "although its upper edge has drawn back from under the finger";
    EXPECT_EQ(image->sprite, "over");
    Run(6);
    EXPECT_FLOAT_EQ(lowerEdge(), -20);

    Tap(node);
    EXPECT_EQ(diary->Read(), "hi ");
    float lowest = 0;
    for (int i = 0; i < 12; ++i) {
        lowest = std::min(lowest, lowerEdge());
        Run(1);
    }
    EXPECT_FLOAT_EQ(lowest, 30 - 50 * 0.97f - 5) << "a tap within a frame shows too";
    EXPECT_FLOAT_EQ(lowerEdge(), -20);

    world.input.Press({0, 30});
    Run(32);
    EXPECT_EQ(diary->Read(), "");
    Run(2);
    EXPECT_EQ(diary->Read(), "long ");
    world.input.Release({0, 30});
    Run(1);
    EXPECT_EQ(diary->Read(), "") << "no click after a long press";

    button->interactable = false;
    Tap(node);
    Run(5);
    EXPECT_EQ(diary->Read(), "");
    EXPECT_FLOAT_EQ(lowerEdge(), -20);
    EXPECT_EQ(image->sprite, "up");
    EXPECT_NE(image->color, (Color{255, 128, 0, 255})) << "looks disabled";
    button->interactable = true;
    node->Get<Image>()->sprite = "new"; // the game changes the look at rest while another shows
    world.input.Move({900, 0});
    Run(2);
    EXPECT_EQ(image->sprite, "new");
    EXPECT_EQ(image->color, (Color{255, 128, 0, 255}));

    world.input.Press({0, 30});
    Run(3);
    node->SetActive(false);
    node->SetActive(true);
    EXPECT_FLOAT_EQ(lowerEdge(), -20) << "hidden while pressed";
}

TEST_F(Controls, TogglesOfAGroupTakeTurns) {
    Node* tabs = Make(R"({ "name": "Tabs", "components": { "Diary": {} }, "children": [
        { "name": "A", "position": [-200, 0], "size": [100, 100], "children": [ { "name": "Mark" } ], "components": {
            "Image": {}, "Toggle": { "isOn": true, "group": "", "on": "A/Mark" } } },
        { "name": "B", "size": [100, 100], "children": [ { "name": "Mark" } ], "components": {
            "Image": {}, "Toggle": { "group": "", "on": "B/Mark", "onChange": ["OnSwitch"] } } },
        { "name": "Alone", "position": [200, 0], "size": [100, 100], "components": {
            "Image": {}, "Toggle": { "isOn": true, "onChange": ["OnSwitch"] } } } ] })");
    const Toggle* a = tabs->Find("A")->Get<Toggle>();
    const Toggle* b = tabs->Find("B")->Get<Toggle>();
    const auto marks = [&] {
        return std::pair(tabs->Find("A/Mark")->IsActive(), tabs->Find("B/Mark")->IsActive());
    };
    EXPECT_EQ(marks(), std::pair(true, false));
    Tap(&b->GetNode());
    EXPECT_EQ(diary->Read(), "on ");
    EXPECT_EQ(marks(), std::pair(false, true));
    Tap(&b->GetNode());
    EXPECT_TRUE(b->IsOn()) << "one of a group stays on";
    Tap(&a->GetNode());
    EXPECT_EQ(diary->Read(), "off ");
    Tap(tabs->Find("Alone"));
    Tap(tabs->Find("Alone"));
    EXPECT_EQ(diary->Read(), "off on ");
}

TEST_F(Controls, SlidersFollowTheFinger) {
    Node* node = Make(R"({ "name": "Volume", "size": [400, 40], "components": { "Image": {}, "Diary": {},
        "Slider": { "max": 4, "value": 1, "wholeNumbers": true, "fill": "Fill", "handle": "Handle", "onChange": ["OnSlide"] } },
        "children": [ { "name": "Fill", "components": { "Image": {} } }, { "name": "Handle" } ] })");
    const Node* handle = node->Find("Handle");
    EXPECT_EQ(handle->WorldPosition().x, -100);
    world.input.Press({90, 0});
    Run(1);
    world.input.Move({160, 0});
    Run(1);
    world.input.Move({900, 300});
    Run(1);
    world.input.Move({-900, 300});
    Run(1);
    world.input.Release({-900, 0});
    Run(1);
    EXPECT_EQ(diary->Read(), "3 4 0 ");
    EXPECT_EQ(handle->WorldPosition().x, -200);
    node->Get<Slider>()->SetValue(2);
    EXPECT_EQ(node->Find("Fill")->Get<Image>()->fill, 0.5f);
}

} // namespace
