/*
 * Plays a row of three images whose opacity follows a travelling pulse and reads their brightness
 * at chosen moments. The layout is put together from strings, so that a test sets only the
 * generator's fields; PlayTo then jumps to a time in a single frame, and Light turns the alpha
 * values into tenths.
 */
#include "engine/core/Node.h"
#include "engine/core/Template.h"
#include "engine/view/Image.h"
#include "tests/TestGame.h"

#include <gtest/gtest.h>

using namespace engine;

namespace {

struct Waves : testing::Test, TestGame {
    // Three images that are as opaque as the pulse is old, in tenths.
    void Create(const std::string& fields) {
        world.content.SetReader([=](const std::string&) {
            const auto image = [](const std::string& name) {
                return R"({"name": ")" + name +
                    R"(", "components": {"Image": {}, "WaveImage": {"SrcImage": ")" + name +
                    R"(", "ColorGradient": ["#FFFFFF00", "#FFFFFFFF"]}}})";
            };
            return R"({"name": "Row", "components": {"LoopWaveGen": {"Cells": ["0", "1", "2"], )" + fields +
                R"(}}, "children": [)" + image("0") + "," + image("1") + "," + image("2") + "]}";
        });
        row = Instantiate("Row.json");
        ASSERT_TRUE(world.content.Problems().empty());
    }
    // Adding 12 rounds to the nearest tenth: alpha 64 gives 76 / 25 = 3, and 255 gives 10.
    std::vector<int> Light() const {
        std::vector<int> light;
        for (const Node* cell : row->Children())
            light.push_back((cell->Get<Image>()->color.a + 12) / 25);
        return light;
    }
    void PlayTo(double time) {
        world.Frame(time - now);
        now = time;
    }

    Node* row = nullptr;
    double now = 0;
};

// The middle cell runs from 0 to 1 and again from 1.5 to 2.5, the neighbours 0.25 later. So at
// 1.125 it is dark while they are at 0.875, which reads as 9.
TEST_F(Waves, RunFromOneCellToItsNeighboursUntilTheirPulsesAreOver) {
    Create(R"("Duration": 1, "LoopDelay": 0.5, "Loop": 2, "CellInterval": 0.25, "StartIndex": 1)");
    const struct {
        double time;
        std::vector<int> light;
    } cases[] = {
        {0.125, {0, 1, 0}}, // rounded
        {0.5, {3, 5, 3}},   // a quarter of a second later
        {1, {8, 10, 8}},
        {1.125, {9, 0, 9}}, // a pause
        {2, {3, 5, 3}},
        {2.5, {8, 10, 8}},
        {2.625, {9, 0, 9}},
        {3.5, {0, 0, 0}}, // for good
    };
    for (const auto& c : cases) {
        PlayTo(c.time);
        EXPECT_EQ(Light(), c.light) << c.time;
    }
    row->SetActive(false);
    row->SetActive(true);
    PlayTo(4);
    EXPECT_EQ(Light(), (std::vector{3, 5, 3})) << "from the beginning";
}

} // namespace
