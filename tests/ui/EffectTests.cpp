/*
 * Checks effects that run over time: fades, delays, flights, shakes and shining images. The
 * fixture serves views from strings and falls back to the built bundle for other paths, so a test
 * can mix its own views with real ones. Tests show a view, start its effect, play frames and look
 * at the nodes at chosen moments. Many do so twice or more, because an effect must leave its view
 * ready for the next run.
 */
#include "engine/animation/Animator.h"
#include "engine/core/Template.h"
#include "engine/particles/ParticleSystem.h"
#include "events/CreditsEvents.h"
#include "tests/TestContent.h"
#include "tests/TestGame.h"
#include "ui/effects/CoinCollectController.h"
#include "ui/effects/ControlCoinPosition.h"
#include "ui/effects/ObjectCurveMovement.h"
#include "ui/effects/ScreenShake.h"
#include "ui/effects/ScriptEffect.h"
#include "ui/effects/ShiningImage.h"
#include "ui/effects/WaitTimeCallFunction.h"
#include "ui/effects/WidgetJumpController.h"

#include <gtest/gtest.h>

#include <cmath>
#include <cstring>
#include <set>

using namespace engine;

namespace {

struct Effects : testing::Test, TestGame {
    Effects() {
        const Content::Reader builtIn = Content::From(Bundle::Open(BUILD_FOLDER "/content/resources.bundle"));
        // Looks into files at the time of each request, so a test may add to it after the fixture
        // is made. An own file wins over one of the same path in the bundle.
        world.content.SetReader([this, builtIn](const std::string& path) {
            const auto own = files.find(path);
            return own == files.end() ? builtIn(path) : std::optional(own->second);
        });
    }
    Node* Show(const std::string& text) {
        // The map does not shrink, so its size gives a name that was not used before, even if a
        // test has added files by hand.
        const std::string path = std::to_string(files.size()) + ".json"; // each is read once
        files[path] = text;
        return Instantiate(path);
    }
    // Frames in which a node is seen, written as + and -, one each half second.
    std::string Seen(const Node& node, int count) {
        std::string result;
        for (int i = 0; i < count; ++i) {
            world.Frame(0.5);
            result += node.IsActive() ? '+' : '-';
        }
        return result;
    }

    std::map<std::string, std::string> files;
};

TEST_F(Effects, FadesInStaysAndFadesOut) {
    std::string shown;
    double end = 0;
    StepHost host;
    host.Start(ScriptEffect::FadeInAndOut(
        [&](float value) { shown += std::to_string(static_cast<int>(value * 100)) + " "; },
        1,
        2,
        0,
        1,
        [&] { end = world.clock.Time(); }));
    // The first value arrives within Start, before a frame has run.
    EXPECT_EQ(shown, "0 ");
    // 14 frames make 3.5 seconds but bring just five more values, so the effect goes in steps of
    // its own and not once a frame.
    for (int i = 0; i < 14; ++i)
        world.Frame(0.25);
    EXPECT_EQ(shown, "0 50 100 100 50 0 ");
    EXPECT_GE(end, 3);
    EXPECT_LT(end, 3.5);
}

// A sign is read after its frame, so the third stands for 1.5 seconds. Both delays count from the
// same start: with 1 and 2 the view is seen at 1.5 and 2 seconds and gone at 2.5. If closeDelay
// began when the view appeared, it would stay until 3.
TEST_F(Effects, ShowsAndHidesAViewAfterItsDelays) {
    EXPECT_EQ(Seen(*Show(R"({"components": {"DelayEffect": {}}})"), 4), "--++");
    EXPECT_EQ(
        Seen(*Show(R"({"components": {"DelayEffect": {"startDelay": 0, "closeDelay": 2}}})"), 6), "++++--");
    EXPECT_EQ(
        Seen(*Show(R"({"components": {"DelayEffect": {"startDelay": 1, "closeDelay": 2}}})"), 6), "--++--");
}

TEST_F(Effects, HoldsParticlesBackEachTimeTheirViewIsShown) {
    Node* view = Show(R"({"components": {"DelayEffectTest": {"startDelay": 1, "closeDelay": 2}},
        "children": [{"name": "Sparks", "components": {"ParticleSystem": {"rate": 100, "life": 0.1, "loop": true}}}]})");
    const ParticleSystem* sparks = view->GetBelow<ParticleSystem>();
    // The looks fall at 0.9, 1.1 and 2.3 seconds, around the delays of 1 and 2. The second round
    // proves that hiding and showing the view starts both delays again.
    for (int round = 0; round < 2; ++round) {
        Play(0.9);
        EXPECT_FALSE(sparks->IsPlaying());
        Play(0.2);
        EXPECT_TRUE(sparks->IsPlaying());
        Play(1.2);
        EXPECT_FALSE(sparks->IsPlaying());
        view->SetActive(false);
        view->SetActive(true);
    }
}

TEST_F(Effects, ClosesAPanelBeforeItCallsBack) {
    // Stored under its own name, because the first view's Animator refers to it.
    files["Own.anim.json"] = R"({"clips": {
        "Open": {"length": 0.5, "next": [{"to": "Close", "if": "Close"}]}, "Close": {"length": 3}}})";
    struct Case {
        const char* view;
        double seconds;
    };
    // The seconds tell when the call is due, and it is checked 0.05 before and after. The first
    // panel calls after 0.6 seconds although its Close clip lasts 3, so the call does not wait for
    // the clip's end.
    for (const Case& c :
         {Case{R"({"components": {"Animator": {"file": "Own.anim.json"}, "WidgetJumpController": {}}})", 0.6},
          Case{R"({"components": {"WidgetJumpController": {}}})", 0.35}}) {
        Node* panel = Show(c.view);
        Play(1);
        EXPECT_EQ(panel->alpha, 1);
        bool isClosed = false;
        panel->Get<WidgetJumpController>()->Open(false, [&] { isClosed = true; });
        Play(c.seconds - 0.05);
        // The second view names no Animator, yet one must be there by now and play a clip of this
        // name.
        EXPECT_EQ(panel->Get<Animator>()->Playing(), "Close");
        EXPECT_FALSE(isClosed);
        Play(0.1);
        EXPECT_TRUE(isClosed) << c.view;
    }
}

TEST_F(Effects, TurnsALoadingWheelAtOneSpeedHoweverOftenItIsShown) {
    Node* wheel = Show(
        R"({"components": {"LoadingRrotating": {"RotateObject": "Wheel"}}, "children": [{"name": "Wheel"}]})");
    // Switching it off and on must not leave two turns running at once: the wheel would then turn
    // by about 200 in the second below, not by 100.
    wheel->Components().front()->SetEnabled(false);
    wheel->Components().front()->SetEnabled(true);
    const float before = wheel->Children().front()->GetPlace().rotation.z;
    Play(1, 1 / 40.0);
    EXPECT_NEAR(wheel->Children().front()->GetPlace().rotation.z - before, 100, 10);
}

TEST_F(Effects, CallsWhatATemplateNamesOnceForEachWait) {
    // The particles do not start by themselves and are over after a moment, so each end that is
    // counted stands for one call.
    Node* view = Show(R"({"components": {"WaitTimeCallFunction": {"Time": 1, "WaitTimeCall": ["Panel:Play"]}},
        "children": [{"name": "Panel", "components": {"ParticleSystem": {"playsOnEnable": false, "life": 0.1, "duration": 0.1}}}]})");
    int ends = 0;
    view->GetBelow<ParticleSystem>()->onEnd.Add(view->GetBelow<ParticleSystem>(), [&] { ++ends; });
    // This wait runs beside the one of 1 second from the template. The first call has come by 1.5
    // seconds, the second by 2.5.
    view->Get<WaitTimeCallFunction>()->WaitTime(2);
    Play(1.5);
    EXPECT_EQ(ends, 1);
    Play(1);
    EXPECT_EQ(ends, 2);
}

TEST(ObjectCurveMovement, FliesInAnotherArcEachTime) {
    TestGame game;
    std::set<float> bends;
    for (int i = 0; i < 100; ++i) {
        const Path path = ObjectCurveMovement::GetPath({0, 0}, {600, 800}, {});
        EXPECT_EQ(path.At(0), (Vec2{0, 0}));
        EXPECT_EQ(path.At(1), (Vec2{600, 800}));

        // Start and end are the same point, so there is no direction to bend away from. The path
        // must still give numbers, and goes straight up or down by 49 to 100.
        const Path upAndDown = ObjectCurveMovement::GetPath({300, 0}, {300, 0}, {});
        const Vec2 turn = upAndDown.At(0.5f);
        EXPECT_EQ(turn.x, 300) << "there is no way along which it could be drawn";
        EXPECT_GE(std::abs(turn.y), 49);
        EXPECT_LE(std::abs(turn.y), 100);
        bends.insert(turn.y);
    }
    // Both ends are fixed, so the turn is what must differ: more than 20 values in 100 paths.
    EXPECT_GT(bends.size(), 20u);
}

TEST_F(Effects, BringTheObjectThatFliesBackToWhereItWasFirst) {
    for (const bool isEarly : {false, true}) {
        Node* view = Show(
            R"({"components": {"ObjectCurveMovement": {"moveObject": "Number", "target": "Sign",
                "TriggerCallbackPercentage": )" +
            std::string(isEarly ? "0.5" : "1") + R"(}},
                "children": [{"name": "Number", "position": [-300, 0], "scale": [2, 2, 2]},
                             {"name": "Sign", "position": [300, 0]}]})");
        auto& movement = *view->Get<ObjectCurveMovement>();
        Node& number = *view->Find("Number");
        std::vector<float> places;
        movement.Callback.Add(&movement, [&] { places.push_back(number.WorldPosition().x); });
        // Moved away before the start, to show that it returns to its place from the template,
        // -300, and not to where it was just before the flight.
        number.SetPosition({0, 500, 0});
        movement.StartMove();
        Play(0.1, 1 / 64.0);
        EXPECT_LT(number.GetPlace().scale.x, 1.6f);
        Play(0.6, 1 / 64.0);
        // With a share of 0.5 the callback comes again and again for the rest of the flight, with
        // 1 it does not repeat. Its last call finds the number still at the sign, at 300, so the
        // way back comes after it.
        ASSERT_EQ(places.size() > 1, isEarly);
        EXPECT_FLOAT_EQ(places.back(), 300);
        EXPECT_EQ(number.WorldPosition(), (Vec2{-300, 0}));
        EXPECT_EQ(number.GetPlace().scale, (Vec3{2, 2, 2}));
    }
}

TEST_F(Effects, ShowerCoinsOnTheCreditsEachTimeSomethingIsCollected) {
    // Holds a Coin under the same names as the real credits. The shower must pass it over and fly
    // to the one in the current scene.
    Node* prize = Show(R"({"children": [{"name": "Credits", "children": [{"name": "Coin"}]}]})");
    prize->SetSurvivesSceneChange(true); // a window that waits for its turn
    Node* credits = Show(R"({"children": [{"name": "Credits", "children": [
        {"name": "Coin", "position": [-700, 500]}]}]})");
    Node* view = Instantiate("Game/CollectCoins.json");
    auto& collecting = *view->Get<CoinCollectController>();
    const auto& shower = *view->GetBelow<ControlCoinPosition>();
    const Node& coin = *shower.GetNode().Children().front();
    const Heard<CoinTextTickEvent> counts;
    for (int time = 1; time <= 2; ++time) {
        collecting.Show(true);
        // One event for each Show, sent before a frame has run.
        EXPECT_EQ(counts.events.size(), static_cast<std::size_t>(time));
        Play(0.02);
        EXPECT_LT(coin.GetPlace().scale.x, 0.1f) << "it has hardly left";
        Play(shower.GetAnimationDuration());
        EXPECT_EQ(coin.WorldPosition(), credits->Find("Credits/Coin")->WorldPosition());
        EXPECT_EQ(coin.GetPlace().scale, (Vec3{1, 1, 1}));
        EXPECT_TRUE(shower.IsLive());
        // Together with the plays above this makes 3.02 seconds since Show. By then the shower has
        // gone and its coin is back at the origin, where the second round has to find it.
        Play(3 - shower.GetAnimationDuration());
        EXPECT_FALSE(shower.IsLive());
        EXPECT_EQ(coin.GetPlace().position, (Vec3{}));
    }
}

// The game may have bars at its sides, and lose them meanwhile.
TEST_F(Effects, ShakeTheScreenAndLeaveItAsItWas) {
    const Rect bars{{0.1f, 0}, {0.9f, 1}}, whole{{0, 0}, {1, 1}};
    Screen& screen = world.screen;
    ScreenShake& shake =
        *Show(R"({ "name": "Shake", "components": { "ScreenShake": {} } })")->Get<ScreenShake>();
    // Holds each frame against the bars: the screen moves sideways by about a hundredth at most
    // and keeps its width of 0.8.
    const auto play = [&](int frames) {
        for (int frame = 0; frame < frames; ++frame) {
            world.Frame(1 / 60.0);
            EXPECT_LE(std::abs(screen.Viewport().min.x - bars.min.x), 0.0101f);
            EXPECT_NEAR(screen.Viewport().Size().x, 0.8f, 1e-5f);
        }
    };
    screen.SetViewport(bars);
    shake.OneTimeShake();
    // The shake moves the screen at once, before the first frame.
    EXPECT_NE(screen.Viewport(), bars);
    play(5);
    EXPECT_EQ(screen.Viewport(), bars);
    shake.StartShake();
    play(10);
    EXPECT_NE(screen.Viewport(), bars);
    shake.OneTimeShake(); // its end is that of both
    play(6);
    EXPECT_EQ(screen.Viewport(), bars);
    shake.StartShake();
    play(5);
    screen.SetViewport(whole);
    // Does not use play, which would compare with the bars. After 45 frames in all the screen must
    // have the viewport set meanwhile, not the bars it had when the shake began.
    for (int frame = 0; frame < 40; ++frame)
        world.Frame(1 / 60.0);
    EXPECT_EQ(screen.Viewport(), whole);
    shake.StartShake();
    world.Frame(0.1);
    EXPECT_NE(screen.Viewport(), whole);
    // Hiding the node in the middle of a shake must restore the screen at once, as no later frame
    // would do it.
    shake.GetNode().SetActive(false);
    EXPECT_EQ(screen.Viewport(), whole);
}

TEST_F(Effects, LetImagesShineAsOftenAsTheyShould) {
    // A run lasts one second by default. In the first case it starts after 0.5 seconds, black at
    // first, and stays white at its end. In the second the image is clear between its two runs,
    // and the end is told once, after the last. Without a Loop it goes on for good and tells no
    // end.
    const struct {
        const char *fields, *seen; // how white it is each quarter of a second: - for clear, else tenths
        int ends;
    } cases[] = {
        {R"("Loop": 1, "Delay": 0.5)", "-02579999", 1},
        {R"("Loop": 2, "LoopDelay": 0.5)", "257--0257999", 1},
        {R"("Duration": 0)", "-----", 0},
        {R"("Duration": 0.5)", "5050505", 0},
    };
    for (const auto& [fields, seen, ends] : cases) {
        SCOPED_TRACE(fields);
        Node* node = Show(
            R"({ "name": "Shine", "components": { "ShiningImage": { "ColorGradient": ["#000000", "#FFFFFF"], )" +
            std::string(fields) + " } } }");
        ShiningImage& image = *node->Get<ShiningImage>();
        int ended = 0;
        image.EndCallback.Add(&image, [&ended] { ++ended; });
        std::string shown;
        for (std::size_t i = 0; i < std::strlen(seen); ++i) {
            world.Frame(0.25);
            // Red of 191 gives 191 * 10 / 255 = 7. Full white would give 10, which is no single
            // digit, so it is held at 9.
            shown +=
                image.color.a == 0 ? '-' : static_cast<char>('0' + std::min(image.color.r * 10 / 255, 9));
        }
        EXPECT_EQ(shown, seen);
        EXPECT_EQ(ended, ends);
    }
}

} // namespace
