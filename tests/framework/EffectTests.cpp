#include "engine/core/Template.h"
#include "engine/view/Mesh.h"
#include "engine/view/Text.h"
#include "framework/BezierUtility.h"
#include "framework/RotateUtility.h"
#include "framework/TextExtension.h"
#include "tests/TestContent.h"
#include "tests/TestGame.h"

#include <gtest/gtest.h>

#include <cmath>

using namespace engine;

namespace {

struct Ticking : testing::Test {
    // What it shows in each frame of a quarter of a second.
    std::string Shown(int frames) {
        std::string result = text->text;
        while (--frames > 0) {
            game.world.Frame(0.25);
            result += " " + text->text;
        }
        return result;
    }

    TestGame game;
    Text* text = Node::Create("credits")->Add<Text>();
    int ends = 0;
    Callback<> onEnd = [this] { ++ends; };
};

TEST_F(Ticking, CountsInATextToExactlyTheLastNumber) {
    TextExtension::TickNumber(*text, 0, 16'000, 1, onEnd);
    EXPECT_EQ(Shown(4), "0 7,000 12,000 15,000");
    EXPECT_EQ(ends, 0);
    EXPECT_EQ(Shown(3), "15,000 16,000 16,000");
    EXPECT_EQ(ends, 1);

    TextExtension::TickNumber(*text, 0, 18'446'744'073'709'551'615u, 1, {}, false).Complete();
    EXPECT_EQ(text->text, "18446744073709551615");
}

TEST_F(Ticking, ShowsTheNewestCountOfAText) {
    TextExtension::TickNumber(*text, 0, 16'000, 1, onEnd);
    ASSERT_EQ(Shown(3), "0 7,000 12,000");
    TextExtension::TickNumber(*text, 12'000, 0, 0.5);
    EXPECT_EQ(Shown(4), "12,000 3,000 0 0");
    EXPECT_EQ(ends, 1) << "who waits for the older one still hears of its end";
}

TEST_F(Ticking, GoesOnWhileTheTextIsHiddenAndEndsWithIt) {
    TextExtension::TickNumber(*text, 0, 16'000, 1, onEnd);
    text->GetNode().SetActive(false);
    game.Play(1.1);
    EXPECT_EQ(text->text, "16,000");
    EXPECT_EQ(ends, 1);
    TextExtension::TickNumber(*text, 0, 16'000, 1, onEnd);
    text->GetNode().Destroy();
    game.Play(1.1);
    EXPECT_EQ(ends, 1);
}

TEST_F(Ticking, PassesEvenNumbersInSinglePrecision) {
    const struct {
        std::uint64_t from, to;
        float seconds;
        std::vector<std::uint64_t> expected;
    } cases[] = {
        {0, 100'000'001, 1, {0, 25'000'000, 50'000'000, 75'000'000, 100'000'000, 100'000'001}},
        {100, 50, 0.5f, {100, 75, 50, 50}},
        {5, 7, 0, {7, 7}},
        {0, UINT64_MAX, 0, {UINT64_MAX, UINT64_MAX}},
    };
    for (const auto& c : cases) {
        StepHost host;
        std::vector<std::uint64_t> values;
        ends = 0;
        host.Start(TextExtension::IETickNumber(
            c.from, c.to, c.seconds, [&](std::uint64_t value) { values.push_back(value); }, onEnd));
        game.Play(2, 0.25);
        EXPECT_EQ(values, c.expected) << "case " << &c - cases;
        EXPECT_EQ(ends, 1) << "case " << &c - cases;
    }
}

TEST(TextBeatingDots, AddsADotEachSecondButNeverMoreThanItsMost) {
    TestGame game;
    const std::map<std::string, std::string> files{
        {"Wait.json", R"({"components": {"Text": {"text": "Loading"}, "TextBeatingDots": {"text": ""}}})"}};
    game.world.content.SetReader(ReadFrom(files));
    Node* node = Instantiate("Wait.json");
    const Text* text = node->Get<Text>();
    for (const char* expected : {"Loading.", "Loading..", "Loading...", "Loading.", "Loading.."}) {
        EXPECT_EQ(text->text, expected);
        game.Play(1, 1 / 16.0);
    }
    // Shown again and again for a moment, as between two scenes, it goes on from what it has shown.
    for (const char* expected : {"Loading.", "Loading..", "Loading...", "Loading."}) {
        const std::string before = text->text;
        node->SetActive(false);
        game.Play(5);
        EXPECT_EQ(text->text, before) << "it rests while it is hidden";
        node->SetActive(true);
        EXPECT_EQ(text->text, expected);
        game.Play(0.5);
    }
}

struct Wheel : testing::Test {
    StepHandle Turn(float start, float last, float distance, float least, RotaryType type) {
        return host.Start(RotateUtility::ARotateT(wheel, start, last, distance, {0, 0, 1}, least, type));
    }
    float Angle() const { return wheel->GetPlace().rotation.z; }

    TestGame game;
    Node* wheel = Node::Create("wheel");
    StepHost host;
};

TEST_F(Wheel, SlowsEvenlyAndEndsExactly) {
    for (const RotaryType type : {RotaryType::Clockwise, RotaryType::AntiClockwise}) {
        const float sign = type == RotaryType::Clockwise ? 1.0f : -1.0f;
        wheel->SetRotation({0, 0, 45});
        const StepHandle turn = Turn(720, 0, 1080, 30, type);
        game.Play(1, 1 / 64.0);
        EXPECT_NEAR(Angle(), 45 + sign * (720 - 120), 8) << "240 degrees a second slower each second";
        game.Play(1.95, 1 / 64.0);
        const float before = Angle();
        game.Play(1 / 16.0, 1 / 64.0);
        EXPECT_NEAR(std::abs(Angle() - before), 30 / 16.0, 0.01) << "never slower than the minimum";
        game.Play(1, 1 / 64.0);
        EXPECT_FALSE(turn.IsRunning());
        EXPECT_EQ(Angle(), 45);
    }
}

TEST_F(Wheel, ComesToRestWithoutAJolt) {
    const StepHandle turn = Turn(720, 0, 1000, 0, RotaryType::Clockwise);
    float last = 0;
    for (int frame = 0; frame < 300 && turn.IsRunning(); ++frame) {
        const float before = Angle();
        game.world.Frame(1 / 60.0);
        last = std::remainder(Angle() - before, 360.0f);
    }
    EXPECT_FALSE(turn.IsRunning());
    EXPECT_EQ(Angle(), 280);
    EXPECT_LT(std::abs(last), 1);
}

TEST_F(Wheel, AlwaysComesToItsEnd) {
    const struct {
        float start, last, distance, least, seconds, end;
    } cases[] = {
        {0, 0, 90, 0, 0.1f, 90},
        {0, 360, 90, 0, 1, 90},
        {100, 0, 0, 30, 0.1f, 0},
    };
    for (const auto& c : cases) {
        wheel->SetRotation({});
        const StepHandle turn = Turn(c.start, c.last, c.distance, c.least, RotaryType::Clockwise);
        game.Play(c.seconds);
        EXPECT_FALSE(turn.IsRunning()) << "case " << &c - cases;
        EXPECT_EQ(Angle(), c.end) << "case " << &c - cases;
    }
    const StepHandle turn = Turn(100, 100, 1000, 0, RotaryType::Clockwise);
    wheel->Destroy();
    game.Play(0.1);
    EXPECT_FALSE(turn.IsRunning());
}

TEST(BezierUtility, LeadsFromTheFirstPointToTheLast) {
    TestGame game;
    BezierUtility& curve = BezierUtility::Instance();
    EXPECT_EQ(curve.GetPointAt(0.5f), Vec3());
    curve.AddPosition({100, 0, 0});
    EXPECT_EQ(curve.GetPointAt(0.5f), (Vec3{100, 0, 0}));
    curve.AddPosition({0, 200, 0});
    curve.AddPosition({0, 0, 400});
    EXPECT_EQ(curve.GetPointAt(-1), (Vec3{100, 0, 0}));
    EXPECT_EQ(curve.GetPointAt(0.5f), (Vec3{25, 100, 100}));
    EXPECT_EQ(curve.GetPointAt(1), (Vec3{0, 0, 400}));
    curve.ClearPosition();
    EXPECT_EQ(curve.GetPointAt(1), Vec3());
}

TEST(CustomGradient, ColoursFromTopToBottom) {
    TestGame game;
    const std::map<std::string, std::string> files{
        {"Quad.json",
         R"({"components": {"Mesh": {"points": [[0, 10], [5, 10], [5, 30], [0, 20]]},
             "CustomGradient": {"topColor": "#FF000000", "bottomColor": "#00FFFFFF"}}})"},
        {"Flat.json", R"({"components": {"Mesh": {"points": [[0, 1], [5, 1]]}, "CustomGradient": {}}})"},
        {"Text.json", R"({"components": {"Text": {}, "CustomGradient": {}}})"}};
    game.world.content.SetReader(ReadFrom(files));
    const Mesh* quad = Instantiate("Quad.json")->Get<Mesh>();
    const Mesh* flat = Instantiate("Flat.json")->Get<Mesh>();
    const Text* text = Instantiate("Text.json")->Get<Text>();
    game.Play(0.1);
    const Color top{255, 0, 0, 0}, bottom{0, 255, 255, 255}, yellow{255, 235, 4, 255};
    EXPECT_EQ(quad->colors, (std::vector<Color>{bottom, bottom, top, {127, 127, 127, 127}}));
    EXPECT_EQ(flat->colors, (std::vector<Color>{yellow, yellow}));
    EXPECT_EQ(text->gradient.At(0), Color());
    EXPECT_EQ(text->gradient.At(1), yellow);
}

TEST(ShaderOffsetSet, ShowsTheLastWholeCell) {
    TestGame game;
    const std::map<std::string, std::string> files{
        {"Coin.json",
         R"({"components": {"Mesh": {}, "Animator": {"file": "Spin.json"},
             "ShaderOffsetSet": {"Width": 4, "Height": 2, "offset_Y": 1}}})"},
        {"Spin.json", R"({"clips": {"Spin": {"tracks": {":ShaderOffsetSet.offset_X": [[0, 0], [1, 2]]}}}})"}};
    game.world.content.SetReader(ReadFrom(files));
    const Mesh* coin = Instantiate("Coin.json")->Get<Mesh>();
    const auto cellAfter = [&](double seconds) {
        game.Play(seconds, 0.25);
        return coin->uvs.at(0);
    };
    EXPECT_EQ(cellAfter(0), (Vec2{0, 0.5f}));
    EXPECT_EQ(cellAfter(0.25), (Vec2{0, 0.5f}));
    EXPECT_EQ(cellAfter(0.25), (Vec2{0.25f, 0.5f}));
    EXPECT_EQ(cellAfter(0.25), (Vec2{0.25f, 0.5f}));
    EXPECT_EQ(cellAfter(0.25), (Vec2{0.5f, 0.5f}));
    EXPECT_EQ(coin->uvs.at(2), (Vec2{0.75f, 1}));
}

} // namespace
