#include "demo/Art.h"
#include "demo/Machine.h"
#include "engine/core/Event.h"
#include "engine/core/Node.h"
#include "engine/core/Template.h"
#include "engine/core/World.h"
#include "engine/view/DrawOrder.h"
#include "engine/view/Image.h"
#include "engine/view/Screen.h"
#include "engine/view/Text.h"

#include <gtest/gtest.h>

#include <cstdlib>
#include <filesystem>

using namespace engine;

namespace {

struct MachineScene : testing::Test {
    MachineScene() {
        world.content.SetReader(Content::Folder(SOURCE_FOLDER "/content/views"));
        MakeArt();
    }

    void Tap(const Node& node) {
        world.input.Press(node.WorldPosition());
        world.input.Release(node.WorldPosition());
        world.Frame(1 / 60.0);
    }

    World world;
};

TEST_F(MachineScene, HasSoundTemplates) {
    std::vector<std::string> paths;
    for (const auto& entry : std::filesystem::directory_iterator(SOURCE_FOLDER "/content/views")) {
        const std::string name = entry.path().filename();
        if (name.ends_with(".json") && !name.ends_with(".anim.json"))
            paths.push_back(name);
    }
    EXPECT_EQ(CheckTemplates(paths), std::vector<std::string>());
}

// A round on screen depends on taps, reels, an animation, its events and a count-down.
TEST_F(MachineScene, PlaysRoundsWithoutAScreen) {
    Object listener;
    int rounds = 0;
    bus<SpinEnded>.Add(&listener, [&](const SpinEnded& event) { rounds = event.spins; });
    Node* machine = Instantiate("Machine.json");
    const Node* spin = machine->Find("Spin");
    const Node* bonus = machine->Find("Bonus");
    for (int round = 1; round <= 20; ++round) {
        Tap(*spin);
        const double start = world.clock.Time();
        while (!bonus->IsActive())
            world.Frame(1 / 60.0);
        EXPECT_NEAR(world.clock.Time() - start, 2.2, 0.05) << "when the last reel has stopped";
        EXPECT_NE(HitTest(world, spin->WorldPosition()), spin) << "the window lies above the button";
        Tap(*spin);
        while (rounds < round)
            world.Frame(1 / 60.0);
        EXPECT_NEAR(world.clock.Time() - start, 2.2 + 0.4 + 3 + 0.25, 0.15);
    }
    EXPECT_EQ(machine->Find("Reels/2")->Get<Reel>()->Middle(), "symbol1"); // of 20; index 3 * 20 + 1
}

TEST_F(MachineScene, DrawsWhatItSays) {
    setenv("SDL_VIDEODRIVER", "dummy", 1);
    Screen screen("test", 960, 540);
    const auto box = [](const char* name, Node* parent, Vec3 position, Vec2 size, Color color) {
        Node* node = Node::Create(name, parent);
        node->SetPosition(position);
        node->SetSize(size);
        node->Add<Image>()->color = color;
        return node;
    };
    const Color red{255, 0, 0, 255}, green{0, 255, 0, 255}, blue{0, 0, 255, 255}, black{0, 0, 0, 255};
    Node* back = box("back", nullptr, {}, {400, 400}, red);
    back->clipsChildren = true;
    Node* raised = box("raised", back, {100, 100, 0}, {400, 100}, blue); // reaches out of its parent
    raised->hasLayer = true;
    raised->layer = 1;
    Node* sunk = box("sunk", raised, {-150, 0, 0}, {20, 20}, green);
    sunk->hasLayer = true;
    sunk->layer = -1;
    Node* front = box("front", nullptr, {100, 0, 0}, {100, 400}, green);
    front->Get<Image>()->fill = 0.5f;

    const Picture picture = screen.Capture(world);
    const auto at = [&](int x, int y) { return picture.At(480 + x / 2, 270 - y / 2); };
    EXPECT_EQ(at(0, 0), red);
    EXPECT_EQ(at(75, 0), green);
    EXPECT_EQ(at(125, 0), red) << "half filled";
    EXPECT_EQ(at(75, 100), blue) << "a layer lies above what comes later in the tree";
    EXPECT_EQ(at(250, 100), black) << "clipped";
    EXPECT_EQ(at(-50, 100), blue) << "a layer within a layer goes its own way";
    EXPECT_EQ(HitTest(world, {75, 100}), raised);
    EXPECT_EQ(HitTestAll(world, {75, 0}), (std::vector<Node*>{front, back}));
    EXPECT_EQ(HitTest(world, {250, 100}), nullptr);
}

TEST_F(MachineScene, LaysOutText) {
    Node* node = Node::Create("text");
    node->SetSize({300, 200});
    Text* text = node->Add<Text>();
    text->text = "one <Color=#FF0000>two</COLOR> three";
    const float width = text->Width();
    auto glyphs = text->Layout();
    ASSERT_EQ(glyphs.size(), 13u);
    EXPECT_EQ(glyphs[4].color, (Color{255, 0, 0, 255}));
    EXPECT_EQ(glyphs[8].color, Color());
    EXPECT_NEAR(glyphs[0].cursor.x, -width / 2, 0.1);

    node->SetSize({width - 10, 200});
    text->wraps = true;
    glyphs = text->Layout();
    EXPECT_LT(glyphs[8].cursor.y, glyphs[7].cursor.y) << "the last word moves to the next line";
    EXPECT_EQ(glyphs[8].cursor.y, glyphs[12].cursor.y);
}

} // namespace
