#include "engine/core/Bundle.h"
#include "engine/core/Node.h"
#include "engine/core/World.h"
#include "machine/GameData.h"
#include "machine/MachineController.h"
#include "machine/PuzzleMachine.h"
#include "machine/presentation/MachineBarBase.h"
#include "shell/windows/WindowManager.h"
#include "tests/TestGame.h"

#include <gtest/gtest.h>

using namespace engine;

namespace {

struct MachineBars : testing::Test, TestGame {
    MachineBars() {
        world.content.SetReader(Content::From(Bundle::Open(BUILD_FOLDER "/content/resources.bundle")));
        MachineController::Instance().SetMachineName("M56");
        Enter();
    }
    void Enter() {
        world.scenes.Open("Game");
        Play(0.5);
    }
    void PressSpin() {
        const Vec2 spot = machine.View()->GetNode().Find("Bottom/Spin")->WorldPosition();
        world.input.Press(spot);
        Play(0.1);
        world.input.Release(spot);
        Play(0.1);
    }

    MachineController& machine = MachineController::Instance();
    WindowManager& windows = WindowManager::Instance();
};

TEST_F(MachineBars, ShowTheRulesOnTheFirstVisitOnly) {
    EXPECT_TRUE(windows.IsThereOpeningWindow());
    windows.ClearAllWindows();
    Enter();
    EXPECT_FALSE(windows.IsThereOpeningWindow());
}

TEST_F(MachineBars, TellTheHighestBetOnceAndNeverKeepThePlayerFromSpinning) {
    windows.ClearAllWindows();
    machine.View()->MachineBar().MaxBetButtonDown();
    EXPECT_TRUE(windows.IsThereOpeningWindow());
    PressSpin();
    EXPECT_EQ(machine.State, MachineState::Spinning);

    while (machine.State != MachineState::Idle)
        Play(0.1);
    machine.View()->MachineBar().MaxBetButtonDown();
    EXPECT_FALSE(windows.IsThereOpeningWindow());
}

} // namespace
