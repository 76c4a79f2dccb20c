/*
 * Turns each wheel of the mills to every row of its table and reads the prize that ends up under
 * the mark, so that the picture can't disagree with what is paid. The parameters name a wheel's
 * node, its table and its ring, and one test body runs for all of them. A separate test checks how
 * the ratios of drawn rows become an amount.
 */
#include "machine/bonus_views/MachineWheel.h"

#include "core/features/WheelUtility.h"
#include "core/spin/MachineConfig.h"
#include "core/spin/WheelConfig.h"
#include "engine/core/Node.h"
#include "engine/view/Text.h"
#include "machine/PuzzleMachine.h"
#include "machine/bonus_views/WheelController.h"
#include "tests/machine/TestMachine.h"
#include "utility/NumberText.h"

#include <cmath>

using namespace engine;

namespace {

struct Wheel {
    const char* path; // of its node
    const char* table;
    // Rings that share a table are told apart by this; a wheel with a table to itself uses 0.
    int ring;
};
// Lets a failed test print the node's path instead of the bytes of the struct.
std::ostream& operator<<(std::ostream& text, const Wheel& wheel) {
    return text << wheel.path;
}

struct MachineWheels : TestMachine, testing::WithParamInterface<Wheel> {
    // What lies under the mark, if it does so upright.
    static std::string TextUnderMark(const WheelController& wheel) {
        std::vector<Text*> prizes;
        wheel.GetNode().GetAllBelow(prizes);
        for (const Text* prize : prizes) {
            const Matrix place = prize->GetNode().ToWorld();
            // The angle of the text's own x axis in the world, which is 0 when it stands upright.
            // The tolerance is about 0.06 degrees; with eight prizes the neighbours are 45 degrees
            // away. If none fits, the empty text fails the comparison.
            if (std::abs(std::atan2(place.x.y, place.x.x)) < 0.001f)
                return prize->text;
        }
        return "";
    }
};

// Whichever way it turns, however long frames are, and wherever it came to rest before.
TEST_P(MachineWheels, StopAtTheRowThatWasDrawn) {
    Open("M10");
    Node* node = machine.View()->GetNode().FindDeep(GetParam().path);
    ASSERT_TRUE(node);
    // The bonus stage may be hidden outside its game. Every parent up to the view has to be
    // active, or the wheel wouldn't turn.
    for (Node* shown = node; shown != &machine.View()->GetNode(); shown = shown->Parent())
        shown->SetActive(true);
    WheelController& wheel = *node->Get<WheelController>();
    const WheelConfig& config =
        *machine.MachineConfig().GetCurWheelConfig(CoreLuckyMode::Normal, GetParam().table);
    wheel.Init(config, GetParam().ring);
    int turns = 0;
    // The same wheel goes on from row to row, so each turn starts where the one before stopped.
    for (const WheelData& row : config.DataArray()) {
        wheel.Init(config, GetParam().ring);
        wheel.Start(wheel.StartRotate(&row));
        // Thirty seconds of game time, so a wheel that doesn't stop fails the check below instead
        // of holding up the run.
        const double latest = world.clock.Time() + 30;
        while (wheel.IsRotating() && world.clock.Time() < latest)
            world.Frame(turns % 2 ? 1 / 20.0 : 1 / 60.0);
        EXPECT_FALSE(wheel.IsRotating());
        EXPECT_EQ(TextUnderMark(wheel), NumberText::Write(wheel.GetRatio(row))) << "row " << row.iD;
        ++turns;
    }
    // A table with few rows, or none, would let the loop pass without having shown much.
    EXPECT_GE(turns, 8);
}

const Wheel kWheels[] = {
    {"MillWheels/Place/Stage/Mill/Rotary", "WheelMill", 0},
    {"MillWheels/Place/Stage/Tulip/Rotary", "WheelTulip", 0},
    {"TulipRings/Place/Stage/Outer", "WheelRings", 0},
    {"TulipRings/Place/Stage/Middle", "WheelRings", 1},
    {"TulipRings/Place/Stage/Inner", "WheelRings", 2},
};
INSTANTIATE_TEST_SUITE_P(TulipMills, MachineWheels, testing::ValuesIn(kWheels));

TEST(WheelUtility, PaysInDoublePrecision) {
    const WheelData rows[] = {{1, {1.5f, 2}, 1, {}}, {2, {1.5f}, 1, {}}};
    const WheelData* const drawn[] = {&rows[0], &rows[1]};
    // Ratios multiply, within a row and across rows: 1.5 * 2 * 1.5 = 4.5. For 100,000,001 that is
    // 450,000,004.5, and the fraction is dropped.
    const double ratio = WheelUtility::GetTotalRatio(drawn);
    EXPECT_EQ(WheelUtility::GetWinAmount(1000, ratio), 4500u);
    EXPECT_EQ(
        WheelUtility::GetWinAmount(100'000'001, ratio), 450'000'004u); // 450'000'000 in single precision
}

} // namespace
