/*
 * Runs the patterns of the mesh lights on small meshes built from JSON in memory and reads the
 * colour of each lamp after a given time. Most tests start one behaviour, let frames pass and
 * compare the lamps that differ from the ground colour. The last one writes the configuration of
 * the lights to a file and reads it back, with mistakes and gaps as well.
 */
#include "machine/presentation/MeshLight.h"

#include "engine/core/Files.h"
#include "engine/core/Json.h"
#include "engine/core/Node.h"
#include "engine/core/Template.h"
#include "machine/presentation/MeshLightVertical.h"
#include "machine/presentation/PuzzleMeshLightController.h"
#include "tests/TestGame.h"

#include <gtest/gtest.h>

using namespace engine;

namespace {

constexpr Color kRed{255, 0, 0}, kGreen{0, 255, 0}, kBlue{0, 0, 255}, kGround{1, 2, 3};

struct MeshLights : testing::Test, TestGame {
    // Whatever path is asked for, the reader answers with this one template, whose component is
    // named after Light. The fields are pasted in as JSON text, and the check for problems catches
    // a misspelt one.
    template <class Light>
    Light& Create(const std::string& fields, const std::string& size = "[0, 100]") {
        const std::string component(Light::StaticType().name);
        world.content.SetReader([=](const std::string&) {
            return R"({"name": "Light", "size": )" + size + R"(, "components": {"Mesh": {}, ")" + component +
                R"(": {"mesh": "", )" + fields + "}}}";
        });
        Light* light = Instantiate("Light.json")->Get<Light>();
        EXPECT_TRUE(world.content.Problems().empty());
        return *light;
    }
    // The lamps that aren't like the ground, each with its colour.
    static std::map<int, Color> Lit(const MeshLightBase& light) {
        std::map<int, Color> lit;
        for (int lamp = 0; lamp < light.LampCount(); ++lamp) {
            if (light.GetColor(lamp) != kGround)
                lit[lamp] = light.GetColor(lamp);
        }
        return lit;
    }
    using Lamps = std::map<int, Color>;
};

TEST_F(MeshLights, ChaseRoundTheRing) {
    auto& light = Create<MeshLightBase>(R"("rows": 40)");
    // The first step is taken at once, so the red lamp is at 38, not 37, and blue wraps round from
    // 40 to 0.
    light.ActMarqueeBahaviourCount(37, {kRed, kGreen, kBlue}, 2.5f, kGround, 1 / 60.0f);
    EXPECT_EQ(Lit(light), (Lamps{{38, kRed}, {39, kGreen}, {0, kBlue}}));
    // Twice as long as a step, yet the lights move by one lamp: a long frame doesn't skip any.
    world.Frame(1 / 30.0);
    EXPECT_EQ(Lit(light), (Lamps{{39, kRed}, {0, kGreen}, {1, kBlue}}));
    // 2.5 rounds of 40 lamps are 100 steps; from 37 that leads to 137, which is lamp 17 on the
    // ring.
    Play(10);
    EXPECT_EQ(Lit(light), (Lamps{{17, kRed}, {18, kGreen}, {19, kBlue}})) << "100 lamps further, for good";

    // Two chases at once, from 0 and from 20, each one step ahead.
    light.ActDoubleMarqueeBahaviourCount(0, 20, {kRed}, 1, kGround, 1);
    EXPECT_EQ(Lit(light), (Lamps{{1, kRed}, {21, kRed}}));
    light.ActMarqueeBahaviourTime(0, {kRed}, 0, kGround, 1);
    EXPECT_TRUE(Lit(light).empty()) << "there is no time";
}

TEST_F(MeshLights, FlickerAndFade) {
    auto& light = Create<MeshLightBase>(R"("rows": 4)");
    light.ActNeonLightsFlickerBehaviour({kRed, kGreen}, 0.5f, 3);
    for (int round = 0; round < 3; ++round) {
        for (const Color color : {kRed, kGreen}) {
            EXPECT_EQ(light.GetColor(3), color);
            // Slightly more than the half second of a colour, so each look falls just after the
            // change.
            Play(0.52);
        }
    }
    // With no rounds to run it must leave the lamps as they are, at the last colour of the run
    // before.
    light.ActNeonLightsFlickerBehaviour({kRed}, 0.5f, 0);
    EXPECT_EQ(light.GetColor(3), kGreen);
    // One second to fade out and one to come back in the new colour. Just after the first the
    // alpha is almost 0 of 255.
    light.ActLightFadeBehaviour(kBlue, 1, 1);
    Play(1.02);
    EXPECT_LT(light.GetColor(0).a, 5);
    Play(1.1);
    EXPECT_EQ(light.GetColor(0), kBlue);
}

TEST_F(MeshLights, GoOnByThemselvesAfterTheyWereHidden) {
    auto& light = Create<MeshLight>(
        R"("mode": "Marquee", "colorsHorseRace": ["#FF0000"], "defaultColor": "#010203", "duration": 100)",
        "[440, 440]");
    Play(0.1);
    ASSERT_EQ(Lit(light).size(), 1U);
    light.GetNode().SetActive(false);
    light.GetNode().SetActive(true);
    // Taken after the node is shown again, so the difference below can only come from a chase that
    // is running again.
    const Lamps before = Lit(light);
    Play(0.1);
    EXPECT_NE(Lit(light), before);
}

TEST_F(MeshLights, BetweenReelsLightUpByReelAndRow) {
    // Five rows on four strips with 15 lamps each, so three lamps to a row. Strip s begins at lamp
    // 15 * s.
    auto& light = Create<MeshLightVertical>(R"("rows": 5, "strips": [-30, -10, 10, 30])");
    light.ActSetAllLightSingleColorBehaviour(kGround);
    const auto countInStrip = [&](int strip) {
        const Lamps lit = Lit(light);
        return std::distance(lit.lower_bound(15 * strip), lit.lower_bound(15 * (strip + 1)));
    };
    // Reel 1 lies between strips 1 and 2, so these two light up, with two lamps in each of the
    // five rows, and the outer ones stay dark.
    light.ActSuperSymbolEffect({1}, {kRed, kGreen}, 2);
    EXPECT_EQ(countInStrip(0), 0);
    EXPECT_EQ(countInStrip(1), 5 * 2);
    EXPECT_EQ(countInStrip(2), 5 * 2);
    EXPECT_EQ(countInStrip(3), 0);

    light.ActFreeSpinStartEffect(2, {kRed, kGreen});
    const auto getRows = [&] {
        // The first lamps of rows 0, 1 and 2 in strip 3, which begins at 45. Lamp 54 starts row 3,
        // where the pattern begins again with red instead of going on to green.
        return std::vector{light.GetColor(45), light.GetColor(48), light.GetColor(51)};
    };
    EXPECT_EQ(getRows(), (std::vector{kRed, kGreen, kRed}));
    EXPECT_EQ(light.GetColor(54), kRed) << "three rows repeat";
    Play(1.02);
    EXPECT_EQ(getRows(), (std::vector{kGreen, kRed, kGreen}));
}

TEST_F(MeshLights, KeepTheirLookInAFile) {
    // The file goes to the test's own folder, so the real configuration isn't touched.
    world.application.contentFolder = dataFolder;
    const std::string path = dataFolder / "MeshLightConfig.txt";
    PuzzleMeshLightConfig written, read;
    written.innerTransPos = {1.5f, -2, 0};
    written.innerMeshDefaultColor = {255, 0, 51, 255};
    written.horceColors2 = {kRed, kBlue};
    written.horceStartIndex = 7;
    written.ExporterToFile();
    const Json file = Json::parse(*ReadFile(path));
    EXPECT_EQ(file.size(), 37U);
    EXPECT_EQ(file.begin().key(), "outlineTransPos");
    // Channels are stored as parts of 255, so 51 becomes 0.2.
    EXPECT_EQ(file["innerMeshDefaultColor"].dump(), R"({"r":1,"g":0,"b":0.2,"a":1})");
    EXPECT_EQ(file["outlineMeshDefaultColors"].size(), 4U);

    // Filled beforehand, to show that an empty list in the file empties this one, too.
    read.hypeReelColors = {kRed};
    read.ReadFile();
    EXPECT_EQ(read.innerTransPos.x, 1.5f);
    EXPECT_EQ(read.innerMeshDefaultColor, written.innerMeshDefaultColor);
    EXPECT_EQ(read.horceColors2, written.horceColors2);
    EXPECT_EQ(read.horceStartIndex, 7);
    EXPECT_TRUE(read.hypeReelColors.empty());

    // The first value is fine and the second has the wrong type. Reading takes all or nothing, so
    // the 9 isn't kept either.
    ReplaceFile(path, R"({"horceStartIndex": 9, "horceTimes": "often"})");
    read.ReadFile();
    EXPECT_EQ(read.horceStartIndex, 7) << "a file with a mistake changes nothing";
    // Without the mistake the 9 is taken, and what the file leaves out goes back to its default.
    ReplaceFile(path, R"({"horceStartIndex": 9})");
    read.ReadFile();
    EXPECT_EQ(read.horceStartIndex, 9);
    EXPECT_EQ(read.horceTimes, 2.5f) << "as without a file";
}

} // namespace
