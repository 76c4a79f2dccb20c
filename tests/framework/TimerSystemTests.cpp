/*
 * Checks timer tasks that are counted, endless, replaced, deleted or failing, first on the main
 * thread and then with a server timer that looks for due tasks on a thread of its own. Hear turns
 * the frames into a string, a dot for a silent one and the logged text for the others, so that the
 * expected timing can be read off directly. Task ids count up from 1 in a new game, and the tests
 * rely on that.
 */
#include "framework/TimerSystem.h"

#include "engine/core/Log.h"
#include "framework/ServerTimerSystem.h"
#include "tests/TestGame.h"

#include <gtest/gtest.h>

#include <stdexcept>

using namespace engine;

namespace {

struct TimerTasks : testing::Test {
    Callback<int> Log(std::string text) {
        return [this, text](int) { log += text; };
    }
    // What was logged in each of so many frames of a quarter of a second.
    std::string Hear(int frames) {
        std::string heard;
        while (frames-- > 0) {
            // Clearing before the frame drops whatever was logged outside Hear.
            log.clear();
            game.world.Frame(0.25);
            heard += log.empty() ? "." : log;
        }
        return heard;
    }

    TestGame game;
    TimerSystem& timer = TimerSystem::Instance();
    std::string log;
};

TEST_F(TimerTasks, AreCalledAsOftenAsTheyAreAsked) {
    struct Case {
        double delay;
        int count;
        TimeUnit unit;
        const char* expected;
    };
    // At four frames a second, 750 ms come due in frames 3, 6 and 9. A count of 0 repeats for
    // ever, and a delay of 0 calls in each frame, whatever its unit.
    const Case cases[] = {
        {1, 1, TimeUnit::Secound, "...x......"},
        {0.5, 3, TimeUnit::Secound, ".x.x.x...."},
        {750, 0, TimeUnit::Millisecound, "..x..x..x."},
        {0, 0, TimeUnit::Day, "xxxxxxxxxx"},
    };
    int id = 0;
    for (const Case& c : cases) {
        EXPECT_EQ(timer.AddTimerTask(Log("x"), c.delay, c.count, c.unit), ++id);
        EXPECT_EQ(Hear(10), c.expected);
        EXPECT_EQ(timer.TimeTaskInUse(id), c.count == 0);
        timer.DeleteTimeTask(id);
        // A deleted task goes in the next frame. Running one of no length removes it here without
        // moving the clock for the next case.
        game.world.Frame(0);
    }
    // Delay and count are frames and calls here: two frames are let pass, then it is called in the
    // third and the fifth.
    timer.AddFrameTask(Log("x"), 2, 2);
    EXPECT_EQ(Hear(6), "..x.x.");
}

TEST_F(TimerTasks, GoOnWhileThePlayerIsAwayAndCatchUp) {
    timer.AddTimerTask(Log("x"), 1, 0);
    game.world.Rest(3);
    EXPECT_EQ(log, "");
    // Three seconds have passed unseen. The calls for seconds 1, 2 and 3 are made one a frame, and
    // the fourth frame ends exactly at second 4.
    EXPECT_EQ(Hear(6), "xxxx..") << "the fourth is due by now";
    game.world.clock.SetUtc(0);
    EXPECT_EQ(Hear(4), ".x..") << "a delay does not care for the time of day";
}

TEST_F(TimerTasks, ChangeWhileOthersAreCalled) {
    int late = 0;
    timer.AddTimerTask(
        [&](int id) {
            log += "a";
            // Ids are given in order, so the next one is the endless task that is added below.
            timer.DeleteTimeTask(id + 1);
            late = timer.AddTimerTask(Log("c"), 0, 1);
        },
        0,
        1);
    timer.AddTimerTask(Log("b"), 0, 0);
    EXPECT_EQ(Hear(3), "abc.") << "what is deleted is called once more, what is new waits for the next frame";
    EXPECT_FALSE(timer.TimeTaskInUse(late));
    EXPECT_FALSE(timer.ReplaceTimeTask(late, Log("never"), 0, 0));

    // A task that sets itself anew in its last call goes on.
    const int again = timer.AddTimerTask(
        [&](int id) {
            log += "d";
            // The new delay counts from this frame, so "e" follows two frames after "d".
            EXPECT_TRUE(timer.ReplaceTimeTask(id, Log("e"), 0.5, 1));
        },
        0,
        1);
    EXPECT_EQ(Hear(4), "d.e.");
    EXPECT_FALSE(timer.TimeTaskInUse(again));
}

TEST_F(TimerTasks, GoOnAfterOneHasFailed) {
    std::string errors;
    SetLogSink([&](LogLevel, const std::string& line) { errors += line; });
    timer.AddTimerTask([](int) { throw std::runtime_error("no coins"); }, 0, 2);
    timer.AddTimerTask(Log("x"), 0, 1);
    EXPECT_EQ(Hear(1), "x");
    // The sink refers to a local string and has to be taken away before that ends.
    SetLogSink({});
    EXPECT_EQ(errors, "timer task 1 has failed: no coins");
    // The failed call counted as one of two, so the task still has one to go.
    EXPECT_TRUE(timer.TimeTaskInUse(1));
}

TEST_F(TimerTasks, KnowTheDateOfTheDevice) {
    // In this notation the sign is reversed: UTC-9 lies east of Greenwich. The time below is
    // 08:05:05 in UTC and so 17:05:05 here, on a Friday. The zone outlives the game, so it is set
    // back at the end.
    Clock::SetZone("UTC-9"); // nine hours ahead
    game.world.clock.SetUtc(1'800'000'305'000);
    EXPECT_EQ(timer.GetMillisecondsTime(), 1'800'000'305'000);
    EXPECT_EQ(timer.GetYear(), 2027);
    EXPECT_EQ(timer.GetMonth(), 1);
    EXPECT_EQ(timer.GetDay(), 15);
    EXPECT_EQ(timer.GetWeek(), 5);
    EXPECT_EQ(timer.GetLocalTimeStr(), "17:05:05");
    Clock::SetZone("UTC0");
}

TEST(ServerTimerSystem, FindsTasksDueOnItsThreadAndCallsThemOnTheMainOne) {
    TestGame game;
    auto& timer = ServerTimerSystem::Instance();
    timer.Init(1, true);
    timer.StartTimer();
    std::vector<int> called;
    // This task gets id 1 and each round below takes two more, which makes 201 ids in all.
    const int endless = timer.AddTimerTask([&](int id) { called.push_back(id); }, 1, 0);
    for (int i = 0; i < 100; ++i) {
        timer.AddTimerTask([&](int id) { called.push_back(id); }, 1, 1);
        const int replaced = timer.AddTimerTask([](int) { ADD_FAILURE() << "was replaced"; }, 1, 1);
        timer.ReplaceTimeTask(
            replaced, [&](int id) { called.push_back(id); }, 1, 1);
        timer.DealTask();
    }
    // The clock has not moved yet, so nothing may be due, however often DealTask was called.
    EXPECT_TRUE(called.empty());
    game.world.clock.Advance(1);
    // Callbacks run inside DealTask on this thread, so the list needs no lock. The clock stands
    // still after the one step, so the endless task adds its id just once.
    while (called.size() < 201) {
        timer.DealTask();
        std::this_thread::yield();
    }
    timer.ResetTimer();
    EXPECT_FALSE(timer.CheckTaskInUse(endless));
    // The order in which the thread finds the tasks is not fixed, so only the set of ids is
    // compared: each from 1 to 201 exactly once.
    std::ranges::sort(called);
    for (int i = 0; i < 201; ++i)
        ASSERT_EQ(called[i], i + 1);
}

} // namespace
