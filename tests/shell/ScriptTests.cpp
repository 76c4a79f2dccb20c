#include "shell/Script.h"

#include "engine/animation/Tween.h"
#include "engine/core/Files.h"
#include "engine/core/Template.h"
#include "engine/core/World.h"
#include "engine/view/Button.h"
#include "engine/widgets/ScrollView.h"
#include "engine/widgets/TextInput.h"
#include "shell/WallClock.h"

#include <gtest/gtest.h>

#include <sstream>

using namespace engine;

namespace {

constexpr const char* kRoom = R"({ "name": "Room", "size": [1920, 1080], "children": [
    { "name": "Floor", "size": [1920, 1080], "components": { "Image": {} } },
    { "name": "Open", "position": [-600, 0], "size": [200, 100], "components": { "Image": {}, "Button": {} },
      "children": [ { "name": "Label", "size": [100, 50], "components": { "Text": { "text": "open" } } } ] },
    { "name": "Hidden", "active": false, "size": [200, 100], "components": { "Image": {}, "Button": {} } },
    { "name": "Off", "position": [-600, 200], "size": [200, 100],
      "components": { "Image": {}, "Button": { "interactable": false } } },
    { "name": "Far", "position": [2000, 0], "size": [200, 100], "components": { "Image": {}, "Button": {} } },
    { "name": "Below", "position": [0, 0], "size": [200, 100], "components": { "Image": {}, "Button": {} } },
    { "name": "Window", "size": [600, 400], "components": { "Image": {} }, "children": [
      { "name": "Close", "position": [200, 150], "size": [80, 80], "components": { "Image": {}, "Button": {} } },
      { "name": "1", "position": [-100, -100], "children": [
        { "name": "Buy", "size": [80, 80], "components": { "Image": {}, "Button": {} } } ] },
      { "name": "2", "position": [100, -100], "children": [
        { "name": "Buy", "size": [80, 80], "components": { "Image": {}, "Button": {} } } ] } ] },
    { "name": "Edge", "position": [0, 400], "size": [200, 100], "components": { "Image": {}, "Button": {} } },
    { "name": "Lamp", "position": [0, 400], "size": [60, 60], "components": { "Image": {} } },
    { "name": "List", "position": [600, 0], "size": [300, 400], "clip": true,
      "components": { "Image": {}, "ScrollView": { "content": "List/Rows", "vertical": true } },
      "children": [ { "name": "Rows", "size": [300, 2000], "anchor": [0.5, 1], "pivot": [0.5, 1] } ] },
    { "name": "Name", "position": [-600, -300], "size": [400, 80],
      "components": { "Image": {}, "TextInput": { "label": "Name/Text" } },
      "children": [ { "name": "Text", "size": [380, 60], "components": { "Text": {} } } ] } ] })";

struct Scripts : testing::Test {
    Scripts() {
        world.content.SetReader([](const std::string& path) {
            return path == "Room.json" ? std::optional<std::string>(kRoom) : std::nullopt;
        });
        room = Instantiate("Room.json");
        for (const char* path : {"Open", "Below", "Window/Close", "Window/1/Buy", "Window/2/Buy", "Edge"}) {
            Button* button = room->Find(path)->Get<Button>();
            button->longPressSeconds = 0.5f;
            button->clicked.Add(&listener, [this, path] { heard += std::string(path) + ";"; });
            button->longPressed.Add(&listener, [this, path] { heard += "long " + std::string(path) + ";"; });
        }
    }

    // What the buttons heard, and the error if there was one.
    std::string Play(const std::string& commands) {
        const std::string file = testing::TempDir() + "script.txt";
        ReplaceFile(file, commands);
        Script script(file, Script::Lines::WaitFor, clock);
        world.Frame(kFrame);
        for (script.Update(kFrame); !script.IsOver(); script.Update(kFrame))
            world.Frame(kFrame);
        std::string error = script.Error();
        if (error.starts_with(file))
            error = error.substr(file.size());
        return std::exchange(heard, "") + error;
    }

    static constexpr double kFrame = 1 / 60.0;
    World world;
    WallClock clock{""};
    Object listener;
    std::string heard;
    Node* room = nullptr;
};

TEST_F(Scripts, PressWhatAPlayerCouldPress) {
    const std::pair<const char*, const char*> cases[] = {
        {"press Open", "Open;"},
        {"press Label", "Open;"},
        {"press Edge", "Edge;"}, // something small lies on its middle
        {"press Room/Close", "Window/Close;"},
        {"press 2/Buy", "Window/2/Buy;"},
        {"press Buy[2]", "Window/2/Buy;"},
        {"hold Open 0.6", "long Open;"},
        {"press Buy", ":1: Buy can be any of Room/Window/1/Buy, Room/Window/2/Buy"},
        {"press Buy[3]", ":1: there are only 2 of Buy"},
        {"press Window/Open", ":1: there is no Window/Open"},
        {"press Hidden", ":1: Hidden is hidden"},
        {"press Off", ":1: Off is switched off"},
        {"press Far", ":1: Far is outside the screen"},
        {"press Below", ":1: Below gets no touch, Room/Window does"},
        {"press Floor", ":1: Floor has no use for a touch"},
        {"press List", ":1: List has no use for a touch"}, // it only scrolls
    };
    for (const auto& [command, expected] : cases)
        EXPECT_EQ(Play(command), expected) << command;
}

TEST_F(Scripts, NameWhatCanBePressed) {
    testing::internal::CaptureStdout();
    EXPECT_EQ(Play("names"), "");
    std::istringstream names(testing::internal::GetCapturedStdout());
    std::string all;
    for (std::string name; std::getline(names, name);) {
        all += name + " ";
        EXPECT_FALSE(Play("press " + name).starts_with(":1:")) << name;
    }
    EXPECT_EQ(all, "Open Close 1/Buy 2/Buy Edge Name ");
}

TEST_F(Scripts, KeepTheFingerOnWhatMoves) {
    StepHost host;
    host.Start(MoveTo(room->Find("Open"), {-600, -150}, 0.1f)); // as buttons of a window that still opens
    EXPECT_EQ(Play("press Open"), "Open;");
}

TEST_F(Scripts, DragAndTypeAndStopAtTheFirstError) {
    EXPECT_EQ(Play("drag List 0 300 0.4"), "");
    EXPECT_NEAR(room->Find("List/Rows")->GetPlace().position.y, 300, 15) << "it does not glide on";

    std::string submitted;
    TextInput* input = room->Find("Name")->Get<TextInput>();
    input->submitted.Add(&listener, [&](const std::string& text) { submitted = text; });
    EXPECT_EQ(Play("# a name\n\npress Name   # of two words\ntype Ada  Lovelace\nenter"), "");
    EXPECT_EQ(submitted, "Ada Lovelace");

    EXPECT_EQ(Play("press Open\ntype x\npress Open"), "Open;:2: nothing takes text now");
    for (const char* wrong :
         {"press",
          "wait",
          "wait long",
          "wait nan",
          "wait 1 2",
          "state now",
          "shot /dev/full",
          "until a 1",
          "jump"})
        EXPECT_TRUE(Play(wrong).starts_with(":1: ")) << wrong;
    Script folder(testing::TempDir(), Script::Lines::WaitFor, clock);
    folder.Update(kFrame);
    EXPECT_FALSE(folder.Error().empty());
}

TEST_F(Scripts, WaitForStatesInGameTime) {
    int count = 0;
    world.status.Add(&listener, "count", [&] { return count; });
    world.status.Add(&listener, "windows", [&] { return std::vector<std::string>(count, "Store"); });
    room->Find("Open")->Get<Button>()->clicked.Add(&listener, [&] { ++count; });

    EXPECT_EQ(Play("until windows [] 0\npress Open\nuntil count 1 0\nuntil windows Store 0"), "Open;");
    const double start = world.clock.Time();
    EXPECT_EQ(
        Play("wait 2\nuntil count 2 3"),
        R"(:2: count is not 2 in time: {"scene":"","count":1,"windows":["Store"]})");
    EXPECT_NEAR(world.clock.Time() - start, 5, 3 * kFrame);
    EXPECT_EQ(Play("whenever Off\nwhenever Open\nuntil count 3 5"), "Open;Open;");
}

TEST_F(Scripts, PressOneThingAtATimeWheneverItCanBe) {
    Node& window = *room->Find("Window");
    window.Find("Close")->SetPosition({0, 0}); // above the button Below
    int count = 0;
    world.status.Add(&listener, "count", [&] { return count; });
    room->Find("Open")->Get<Button>()->clicked.Add(&listener, [&] { window.SetActive(++count != 1); });
    EXPECT_EQ(Play("whenever Open\nwhenever Close\nuntil count 3 5"), "Open;Open;Window/Close;Open;");
}

} // namespace
