#include "shell/tester/PuzzleDebugPanel.h"

#include "engine/core/Node.h"
#include "engine/view/Text.h"
#include "machine/PuzzleMachine.h"
#include "shell/tester/NeedTestFunction.h"
#include "tests/machine/TestMachine.h"

#include <gmock/gmock.h>

using namespace engine;

namespace {

using testing::HasSubstr;

struct MachinePanel : TestMachine {
    std::string Read(const std::string& text) const {
        Node& panel = machine.View()->GetNode().GetBelow<PuzzleDebugPanel>()->GetNode();
        return panel.Find(text)->Get<Text>()->text;
    }
};

TEST_F(MachinePanel, FollowsTheSpinsAndWhatTestersSet) {
    Open("M1");
    NeedTestFunction::Run("ShowPuzzleDebugPanel", "");
    EXPECT_THAT(Read("Result"), HasSubstr("Total Spin: 0\nWin Ratio: 0\n"));
    EXPECT_THAT(Read("Result"), HasSubstr("Result Type: None"));
    machine.SpinButtonDown();
    while (machine.State != MachineState::Idle)
        world.Frame(1 / 60.0);
    EXPECT_THAT(Read("Result"), HasSubstr("Total Spin: 1\n"));
    EXPECT_THAT(Read("Cells"), HasSubstr("Bet: "));

    NeedTestFunction::Run("SetReelSpinTIme", "1.5,2");
    NeedTestFunction::Run("SetFasterSpeedFactors", "0.5,1");
    NeedTestFunction::Run("SetSlowerSpeedFactors", "");
    EXPECT_THAT(Read("SpinParam"), HasSubstr("\nSpin Times: 1.5,2,0.3"));
    EXPECT_THAT(Read("SpinParam"), HasSubstr("\nFaster: 0.5,1\nSlower: 0.9,0.6,0.3"));
}

} // namespace
