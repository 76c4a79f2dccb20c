#include "engine/audio/AudioSource.h"
#include "engine/core/Bundle.h"
#include "engine/core/Node.h"
#include "engine/core/Template.h"
#include "engine/core/World.h"
#include "engine/view/Button.h"
#include "engine/view/Image.h"
#include "engine/view/Text.h"
#include "engine/widgets/DropDown.h"
#include "engine/widgets/Slider.h"
#include "engine/widgets/TextInput.h"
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
    void OnText(const std::string& text) { _text += text + "|"; }
    std::string _text;
};
COMPONENT_TYPE(
    Diary,
    OPERATION(OnClick),
    OPERATION(OnLongPress),
    OPERATION(OnSwitch),
    OPERATION(OnSlide),
    OPERATION(OnText))

struct Controls : testing::Test {
    Node* Make(const std::string& json) {
        world.content.SetReader([json](const std::string& path) {
            return path == "Controls.json" ? std::optional(json) : std::nullopt;
        });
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
        "components": { "Image": { "sprite": "up" }, "Diary": {},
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
    Node* copy = node->Clone();
    Run(1);
    EXPECT_EQ(copy->Get<Image>()->sprite, "up") << "a copy is not pressed";
    copy->Destroy();
    Run(1);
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

    world.input.Press({0, 30});
    Run(1);
    button->interactable = false;
    Run(40);
    EXPECT_EQ(diary->Read(), "") << "disabled while held down";
    world.input.Release({0, 30});
    Tap(node);
    Run(5);
    EXPECT_EQ(diary->Read(), "");
    EXPECT_FLOAT_EQ(lowerEdge(), -20);
    EXPECT_EQ(image->sprite, "up");
    EXPECT_LT(node->GetNudge().brightness, 1) << "looks disabled";
    button->interactable = true;
    node->Get<Image>()->sprite = "new"; // the game changes the look at rest while another shows
    world.input.Move({900, 0});
    Run(2);
    EXPECT_EQ(image->sprite, "new");
    EXPECT_EQ(node->GetNudge(), Node::Nudge());

    world.input.Press({0, 30});
    Run(3);
    node->SetActive(false);
    node->SetActive(true);
    EXPECT_FLOAT_EQ(lowerEdge(), -20) << "hidden while pressed";
}

TEST_F(Controls, ClicksSoundOnAfterTheirWindowHasClosed) {
    world.content.SetReader(Content::From(Bundle::Open(BUILD_FOLDER "/content/resources.bundle")));
    Node* node = Node::Create("close");
    node->SetSize({100, 100});
    node->Add<Image>();
    Button* button = node->Add<Button>();
    button->sound = "Audio/Sound/Click";
    button->clicked.Add(button, [node] { node->Destroy(); });
    Tap(node);
    ASSERT_EQ(world.Roots().size(), 1u);
    EXPECT_TRUE(world.Roots()[0]->Get<AudioSource>()->IsPlaying());
    Run(10);
    EXPECT_TRUE(world.Roots().empty());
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

TEST_F(Controls, TextsAreTyped) {
    Node* node = Make(R"({ "name": "Name", "size": [300, 60], "clip": true,
        "components": { "Image": {}, "Diary": {}, "TextInput": { "label": "Label", "placeholder": "Hint", "limit": 8,
            "onChange": ["OnText"], "onSubmit": [["OnClick", ""]] } },
        "children": [
            { "name": "Label", "size": [280, 60], "components": { "Text": { "align": [0, 0.5] } } },
            { "name": "Hint", "components": { "Text": { "text": "Your name" } } } ] })");
    TextInput* input = node->Get<TextInput>();
    const std::string& shown = node->Find("Label")->Get<Text>()->text;
    const Node* hint = node->Find("Hint");
    const auto type = [&](const std::string& text) {
        world.input.Type(text);
        Run(1);
        return diary->Read();
    };
    const auto press = [&](std::initializer_list<EditKey> keys) {
        for (const EditKey key : keys)
            world.input.Press(key);
        Run(1);
        return diary->Read();
    };
    EXPECT_EQ(type("x"), "") << "nobody listens yet";
    Tap(node);
    EXPECT_TRUE(world.input.WantsText());
    EXPECT_TRUE(hint->IsActive());
    EXPECT_EQ(type("Jür\ngen"), "Jürgen|") << "one line only";
    EXPECT_FALSE(hint->IsActive());
    EXPECT_EQ(press({EditKey::Home, EditKey::Right, EditKey::Right, EditKey::Backspace}), "Jrgen|");
    EXPECT_EQ(type("ö"), "Jörgen|");
    EXPECT_EQ(
        press({EditKey::Delete, EditKey::Left, EditKey::Left, EditKey::Left, EditKey::Backspace}), "Jögen|");
    EXPECT_EQ(press({EditKey::End, EditKey::Delete, EditKey::Right}), "");
    EXPECT_EQ(type("€€€€"), "Jögen€€€|") << "8 characters, however many bytes";

    EXPECT_EQ(press({EditKey::Enter}), "Jögen€€€ ") << "submitted";
    EXPECT_FALSE(world.input.WantsText());

    input->content = TextContent::Password;
    input->SetValue("secret");
    EXPECT_EQ(shown, "••••••");
    input->content = TextContent::Number;
    input->SetValue("+49 (0) 30");
    EXPECT_EQ(input->Value(), "49030");
    input->interactable = false;
    Tap(node);
    EXPECT_FALSE(world.input.WantsText());
    input->interactable = true;
    Tap(node);
    world.input.Back();
    int backs = 0;
    world.input.onBack.Add(input, [&] { ++backs; });
    Run(1);
    EXPECT_FALSE(world.input.WantsText());
    EXPECT_EQ(backs, 0) << "it only ended the typing";
}

TEST_F(Controls, TheCaretIsWhereTheNextLetterGoes) {
    Node* node = Make(R"({ "name": "Letter", "size": [300, 300], "components": { "Image": {}, "Diary": {},
            "TextInput": { "label": "Label", "multiline": true, "value": "ab\n\nlonger than the line" } },
        "children": [ { "name": "Label", "size": [210, 300], "components": {
            "Text": { "align": [0, 1], "wraps": true } } } ] })");
    TextInput* input = node->Get<TextInput>();
    Text* label = node->Find("Label")->Get<Text>();
    const std::vector<TextCharacter> characters = label->Layout().characters;
    const std::vector<TextLine> lines = label->Layout().lines;
    ASSERT_EQ(lines.size(), 4u);
    const auto caret = [&] {
        Run(1);
        return label->GetNode().Find("Caret")->LocalPosition();
    };
    const auto middle = [&](int line) { return (lines[line].box.min.y + lines[line].box.max.y) / 2; };
    input->Focus();
    EXPECT_FLOAT_EQ(caret().y, middle(3));
    struct Case {
        int rights, line;
        float x;
    };
    const float left = characters[0].cursor.x + 1.5f; // half the width of the caret
    const Case cases[] = {
        {0, 0, left},
        {2, 0, characters[1].cursor.x + characters[1].advance + 1.5f},
        {3, 1, left},
        {4, 2, left},
        {5, 2, characters[3].cursor.x + 1.5f},
        {static_cast<int>(lines[3].first) + 2, 3, left}, // where the line wraps
    };
    for (const Case& c : cases) {
        world.input.Press(EditKey::Home);
        for (int i = 0; i < c.rights; ++i)
            world.input.Press(EditKey::Right);
        EXPECT_NEAR(caret().y, middle(c.line), 0.01) << c.rights;
        EXPECT_NEAR(caret().x, c.x, 0.01) << c.rights;
    }
    const Vec2 betweenOAndN{characters[4].cursor.x + 2, middle(2)}; // of "longer"
    const Vec2 point = label->GetNode().ToWorld().Apply(betweenOAndN);
    world.input.Press(point);
    world.input.Release(point);
    world.input.Type("!");
    Run(1);
    EXPECT_EQ(input->Value(), "ab\n\nlo!nger than the line");

    input->SetValue("<color=#FF0000>red");
    input->Focus();
    const TextCharacter& last = label->Layout().characters.back();
    EXPECT_EQ(last.color, Color()) << "what players type is no tag";
    EXPECT_NEAR(caret().x, last.cursor.x + last.advance + 1.5f, 0.01);

    input->SetValue("שלום");
    EXPECT_NEAR(caret().x, left, 0.01) << "to the left of all";
}

TEST_F(Controls, DropDownsOfferTheirOptions) {
    Node* node =
        Make(R"({ "name": "Topic", "size": [300, 60], "components": { "Image": {}, "Diary": {}, "DropDown": {
            "placeholder": "Select", "options": ["Bug", "Idea", "Praise", "Question", "Other"], "caption": "Caption",
            "list": "List", "item": "Item", "onChange": ["OnSlide"] } },
        "children": [
            { "name": "Caption", "components": { "Text": {} } },
            { "name": "List", "position": [0, -30], "pivot": [0.5, 1], "size": [300, 160], "clip": true,
                "components": { "Image": {}, "ListView": {} } },
            { "name": "Item", "active": false, "size": [300, 50], "components": { "Image": {}, "Button": {} },
                "children": [ { "name": "Text", "components": { "Text": {} } } ] } ] })");
    const std::string& caption = node->Find("Caption")->Get<Text>()->text;
    Node* list = node->Find("List");
    EXPECT_EQ(caption, "Select");
    EXPECT_FALSE(list->IsActive());
    Tap(node);
    EXPECT_TRUE(list->IsActive());
    EXPECT_EQ(list->Size().y, 160);
    Tap(list->Get<ListView>()->FindCell(1));
    EXPECT_EQ(caption, "Idea");
    EXPECT_EQ(diary->Read(), "1 ");
    EXPECT_FALSE(list->IsActive());

    Tap(node);
    world.input.Press({800, 0});
    Run(1);
    EXPECT_FALSE(list->IsActive()) << "a touch elsewhere closes it";
    Tap(node);
    world.input.Back();
    Run(1);
    EXPECT_FALSE(list->IsActive());

    DropDown* topics = node->Get<DropDown>();
    topics->SetOptions({"Yes", "No"});
    EXPECT_EQ(caption, "Select");
    Tap(node);
    EXPECT_EQ(list->Size().y, 100) << "as high as it needs to be";
    Tap(list->Get<ListView>()->FindCell(1));
    EXPECT_EQ(topics->Chosen(), 1);
}

} // namespace
