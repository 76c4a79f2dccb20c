#include "core/spin/CoreMachine.h"
#include "engine/core/Node.h"
#include "engine/view/Mesh.h"
#include "events/MachineEvents.h"
#include "machine/PuzzleMachine.h"
#include "machine/presentation/PuzzleEffect.h"
#include "machine/presentation/PuzzleMeshLightController.h"
#include "machine/symbols/PuzzleReelFrame.h"
#include "tests/machine/TestMachine.h"

#include <gtest/gtest.h>

using namespace engine;

namespace {

struct MachineLights : TestMachine {
    void SpinUntilLost() {
        do {
            while (machine.State != MachineState::Idle)
                world.Frame(1 / 60.0);
            machine.SpinButtonDown();
            while (machine.State == MachineState::Spinning)
                world.Frame(1 / 60.0);
        } while (machine.GetCurSpinResult()->Type == SpinResultType::Win);
    }
    Node& Find(const std::string& name) { return *machine.View()->ReelFrame().GetNode().FindDeep(name); }
};

TEST_F(MachineLights, GreetThePlayerUntilTheFirstSpinAndThenWaitForTheNext) {
    Open("M90");
    EXPECT_TRUE(Find("StartEffect").IsActive());
    machine.SpinButtonDown();
    EXPECT_FALSE(Find("StartEffect").IsActive());
    while (machine.State == MachineState::Spinning) {
        world.Frame(1 / 60.0);
        EXPECT_FALSE(Find("IdleReelSideEffect").IsActive());
    }
    SpinUntilLost();
    EXPECT_TRUE(Find("SpinReelSideEndEffect").IsActive());
    Play(0.6);
    EXPECT_FALSE(Find("SpinReelSideEndEffect").IsActive());
    EXPECT_TRUE(Find("IdleReelSideEffect").IsActive());
}

TEST_F(MachineLights, BetweenTheReelsBelongToFreeSpinsUntilTheseEnd) {
    Open("M55");
    const auto getColors = [this](const std::string& strip) {
        return Find("Mesh_SmallLight/" + strip).Get<Mesh>()->colors;
    };
    const auto raise = [](MeshLightState state) {
        TovrelEventManager::instance().Raise(MeshLightStateChangeEvent{state});
    };
    const std::vector<Color> calm = getColors("1");
    raise(MeshLightState::PuzzleHype);
    EXPECT_EQ(getColors("1"), calm);
    EXPECT_NE(getColors("4"), calm) << "beside the last reel";
    raise(MeshLightState::PuzzleFreeSpinStart);
    raise(MeshLightState::PuzzleLowWin);
    const std::vector<Color> before = getColors("1");
    Play(0.1);
    EXPECT_NE(getColors("1"), before) << "they go on";
    machine.View()->Effect().EndSmallGameEffect();
    EXPECT_EQ(getColors("1"), calm);
}

} // namespace
