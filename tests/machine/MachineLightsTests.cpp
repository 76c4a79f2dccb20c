/*
 * Spins real machines and checks which lights are on at the reels. The first test follows the
 * effects round the frame from greeting through spin to rest; the second sends light states to the
 * strips between the reels and reads back the colours of single lamps. The order of the states
 * matters, since free spins keep their colours against later, lesser events.
 */
#include "core/spin/CoreMachine.h"
#include "engine/core/Node.h"
#include "machine/PuzzleMachine.h"
#include "machine/presentation/MeshLightVertical.h"
#include "machine/presentation/PuzzleEffect.h"
#include "machine/presentation/PuzzleMeshLightController.h"
#include "machine/symbols/PuzzleReelFrame.h"
#include "tests/machine/TestMachine.h"

#include <gtest/gtest.h>

using namespace engine;

namespace {

struct MachineLights : TestMachine {
    // Waits for rest first, because a press during a round wouldn't start a new one. It returns as
    // soon as the lost spin leaves Spinning, while the effect at its end is still to be seen.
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
    // Checked in each frame, so that even a brief flash of the idle effect is noticed.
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
    Open("M8");
    const auto& strips = *Find("Mesh_SmallLight/mesh").Get<MeshLightVertical>();
    const auto raise = PuzzleEffect::RaiseMeshLightStateChangeEvent;
    // Lamps are numbered strip by strip, so lamp 0 lies in the first strip and this one in a later
    // strip, beside the last reel.
    const int beforeLastReel = strips.LampCount() / 2;
    const Color calm = strips.GetColor(0);
    raise(MeshLightState::PuzzleHype, {});
    EXPECT_EQ(strips.GetColor(0), calm);
    EXPECT_NE(strips.GetColor(beforeLastReel), calm);
    raise(MeshLightState::PuzzleFreeSpinStart, {});
    // A small win would normally change the lights, but free spins have begun and it must be
    // ignored.
    raise(MeshLightState::PuzzleLowWin, {});
    EXPECT_EQ(strips.GetColor(0), calm);

    // Multiplier 3 comes last, so its green, colors[4], is what the strips return to below.
    const std::pair<float, Color> colors[] = {
        {1, {255, 255, 255}}, {2, {0, 0, 255}}, {5, {255, 235, 4}}, {6.5f, {0, 255, 255}}, {3, {0, 255, 0}}};
    for (const auto& [multiplier, color] : colors) {
        raise(MeshLightState::PuzzleFreeSpin, multiplier);
        EXPECT_EQ(strips.GetColor(0), color) << multiplier;
    }
    raise(MeshLightState::PuzzleSuperSymbol, 1);
    EXPECT_EQ(strips.GetColor(0), colors[4].second) << "only beside that reel";
    // Outlasts the effect of the super symbol, after which the strip must not fall back to the
    // calm colour.
    Play(10.1);
    EXPECT_EQ(strips.GetColor(beforeLastReel), colors[4].second) << "that of the multiplier once more";

    machine.View()->Effect().EndSmallGameEffect();
    EXPECT_EQ(strips.GetColor(0), calm);
    // Unlike the calm state, this one turns the lamps off: their alpha is zero.
    raise(MeshLightState::None, {});
    EXPECT_EQ(strips.GetColor(0).a, 0);
}

} // namespace
