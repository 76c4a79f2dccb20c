#include "demo/Art.h"
#include "demo/Machine.h"
#include "engine/core/Event.h"
#include "engine/core/Node.h"
#include "engine/core/Template.h"
#include "engine/core/World.h"
#include "engine/view/DrawOrder.h"

#include <gtest/gtest.h>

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

} // namespace
