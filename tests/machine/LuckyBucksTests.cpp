/*
 * Spins the reel of bills of machine M65 at four frame rates and with two roll settings, and
 * checks that it halts on the bill asked for. The reel spins on until Stop names a bill, so each
 * pass starts a spin, stops it and then inspects the pictures near the middle.
 */
#include "core/spin/MachineConfig.h"
#include "core/spin/SmallGameConfigs.h"
#include "engine/core/Node.h"
#include "engine/core/Template.h"
#include "engine/view/Image.h"
#include "machine/bonus_views/PuzzleLuckyBucksReel.h"
#include "tests/machine/TestMachine.h"

using namespace engine;

namespace {

// However many rows fly past in a frame.
TEST_F(TestMachine, HaltsReelsOfBillsOnWhatWasDrawn) {
    Open("M65");
    const auto* config =
        machine.MachineConfig().GetSmallGameConfig<LuckyBucksConfig>(SmallGameState::LuckyBucks);
    constexpr float kSight = 200; // from the middle; the window is narrower
    for (const double frame : {1 / 15.0, 1 / 30.0, 1 / 60.0, 1 / 144.0}) {
        for (const LuckyBucksRollConfig roll :
             {LuckyBucksRollConfig{10'000, 10'000, 10'000}, {10'000, 6'000, 700}}) {
            Node& view = *Instantiate("Game/M65/Bills.json");
            auto& reel = *view.Get<PuzzleLuckyBucksReel>();
            reel.Init(*config);
            // One reel takes all of these in turn, so each spin starts from what the last one
            // left. Zero stands for no bill and comes twice in a row as well.
            for (const int bill : {0, 100, 0, 0, 7, 2}) {
                SCOPED_TRACE(testing::Message() << bill << " at " << 1 / frame << " frames a second");
                const StepHandle spin = reel.Start(reel.Spin(roll));
                Play(1.5, frame);
                ASSERT_TRUE(spin.IsRunning());
                reel.Stop(bill);
                Play(4, frame);
                ASSERT_FALSE(spin.IsRunning());
                std::vector<Image*> cells;
                view.GetAllBelow(cells);
                // Drops pictures that are no bills, are hidden or lie more than 200 from the
                // middle. What is left must be one bill, or none for zero.
                std::erase_if(cells, [&](const Image* cell) {
                    return !cell->sprite.starts_with(reel.Bills()) || !cell->GetNode().IsActive() ||
                        std::abs(cell->GetNode().LocalPosition().x) > kSight;
                });
                ASSERT_EQ(cells.size(), bill > 0 ? 1u : 0u);
                if (bill > 0) {
                    EXPECT_EQ(cells[0]->sprite, reel.Bills() + "_" + std::to_string(bill));
                    EXPECT_NEAR(cells[0]->GetNode().LocalPosition().x, 0, 0.5);
                }
            }
            view.Destroy();
        }
    }
}

} // namespace
