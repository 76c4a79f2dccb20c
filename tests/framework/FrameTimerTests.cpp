#include "framework/FrameTimer.h"

#include "framework/RoutineUtil.h"
#include "tests/TestGame.h"

#include <gtest/gtest.h>

#include <stdexcept>

using namespace engine;

namespace {

class Window : public Component {
    COMPONENT(Window, Component)
};
COMPONENT_TYPE(Window)

struct FrameTimers : testing::Test {
    Callback<> Log(std::string text) {
        return [this, text] { log += text; };
    }

    TestGame game;
    FrameTimer& timer = FrameTimer::Instance();
    std::string log;
};

TEST_F(FrameTimers, GiveTheLowestIdThatIsNotInUse) {
    EXPECT_EQ(timer.StartTimerInPID(0.5, Log("a")), 1);
    EXPECT_EQ(timer.StartTimerInPID(1.5, Log("b")), 2);
    game.Play(1, 0.25);
    EXPECT_EQ(log, "a");
    EXPECT_EQ(timer.StartTimerInPID(0, Log("c")), 1);
    EXPECT_EQ(log, "a") << "no wait ends in the frame in which it began";
    timer.Stop(2);
    EXPECT_EQ(timer.WaitForFrameInPID(3, Log("d")), 2);
    timer.Clear();
    EXPECT_EQ(timer.StartTimerInPID(9, Log("never")), 3);
    game.Play(0.5, 0.25);
    EXPECT_EQ(log, "ac");
    game.Play(0.25, 0.25);
    EXPECT_EQ(log, "acd");
    timer.StopALL();
    game.Play(10, 0.25);
    EXPECT_EQ(log, "acd");
}

TEST_F(FrameTimers, KeepAnIdUntilTheActionHasReturned) {
    int inner = 0;
    const int outer = timer.WaitForFrameInPID(0, [&] { inner = timer.StartTimerInPID(1, Log("inner")); });
    EXPECT_EQ(outer, 1);
    EXPECT_EQ(inner, 2);
    timer.Stop(outer);
    game.Play(1, 0.25);
    EXPECT_EQ(log, "inner");

    // One that stops itself gives its id to the next, which lasts.
    timer.StartTimerInPID(0, [&] {
        timer.Stop(1);
        EXPECT_EQ(timer.StartTimerInPID(0, Log(" next")), 1);
    });
    game.world.Frame(0.25);
    EXPECT_EQ(timer.StartTimerInPID(9, Log("never")), 2);
    game.world.Frame(0.25);
    EXPECT_EQ(log, "inner next");
}

TEST_F(FrameTimers, GiveAnIdAgainWhoseActionHasFailed) {
    timer.StartTimerInPID(0, [] { throw std::runtime_error("fails"); });
    EXPECT_THROW(game.world.Frame(0.25), std::runtime_error);
    EXPECT_EQ(timer.StartTimerInPID(0, Log("a")), 1);
    game.world.Frame(0.25);
    EXPECT_EQ(log, "a");
}

TEST_F(FrameTimers, EndWithTheOwnerOfTheWait) {
    Window* hidden = Node::Create("hidden")->Add<Window>();
    Window* shown = Node::Create("shown")->Add<Window>();
    for (Window* owner : {hidden, shown}) {
        FrameTimer::Start(*owner, 0.5, Log("seconds "));
        FrameTimer::WaitForFrame(*owner, Log("frame "));
    }
    timer.StartTimer(0.5, Log("timer"));
    hidden->GetNode().SetActive(false);
    game.Play(1, 0.25);
    EXPECT_EQ(log, "frame seconds timer");
}

struct Clerk : Object {
    void OnFault(int code) { faults.push_back(code); }
    std::vector<int> faults;
};

Step CountFrames(int* frames) {
    for (;; ++*frames)
        co_await NextFrame();
}

TEST(RoutineUtil, RunsStepsUntilTheyAreStopped) {
    TestGame game;
    Clerk clerk;
    RoutineUtil::onFault.Add(&clerk, &Clerk::OnFault);
    RoutineUtil::StopRoutine({});
    EXPECT_EQ(clerk.faults, (std::vector{1, 2}));

    RoutineUtil::Init();
    int frames = 0;
    const StepHandle routine = RoutineUtil::StartRoutine(CountFrames(&frames));
    game.Play(1, 0.25);
    RoutineUtil::StopRoutine(routine);
    game.Play(1, 0.25);
    EXPECT_EQ(frames, 4);
    EXPECT_EQ(clerk.faults.size(), 2u);
}

} // namespace
