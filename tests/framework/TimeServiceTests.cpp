/*
 * Starts timers on the shared service, steps the game by fixed frames and reads the calls from a
 * log. The fixture sets up the routines and the service on top of a new game, so time moves only
 * as far as a test lets it.
 */
#include "framework/TimeService.h"

#include "framework/RoutineUtil.h"
#include "tests/TestGame.h"

#include <gtest/gtest.h>

namespace {

struct TimeServices : testing::Test {
    TimeServices() {
        RoutineUtil::Init();
        service.Init();
    }
    Callback<> Log(std::string text) {
        return [this, text] { log += text; };
    }

    TestGame game;
    TimeService& service = TimeService::Instance();
    std::string log;
};

TEST_F(TimeServices, CallAsOftenAsTheyAreAsked) {
    struct Case {
        std::int64_t interval;
        int repeatCount;
        std::int64_t delay;
        const char* expected; // in frames of a quarter of a second
    };
    // With frames of 250 ms, an interval of 1000 and delay 0 call in frame 1 and then in frames 4
    // and 8: later calls are counted from the start, not from the first call. A delay of -1 waits
    // one interval instead, and a repeat count of -1 never ends.
    const Case cases[] = {
        {1000, -1, 0, "x..x...x."},
        {1000, -1, -1, "...x...x."},
        {500, 2, 1000, "...x.x..."},
        {0, 1, -1, "x........"},
        {0, 3, 250, "xxx......"},
        {1000, 0, 0, "........."},
    };
    for (const Case& c : cases) {
        TimerHandle timer = service.StartTimer(c.interval, c.repeatCount, Log("x"), false, c.delay);
        EXPECT_EQ(timer == TimerHandle::None, c.repeatCount == 0);
        std::string heard;
        for (int frame = 0; frame < 9; ++frame) {
            log.clear();
            game.world.Frame(0.25);
            heard += log.empty() ? "." : log;
        }
        EXPECT_EQ(heard, c.expected) << "interval " << c.interval << ", repeat " << c.repeatCount;
        // StopTimer resets the handle of a timer that still runs and leaves that of a finished one
        // as it was. With a repeat count of 0 the handle was None from the beginning.
        const bool isOver = c.repeatCount >= 0;
        const TimerHandle before = timer;
        service.StopTimer(timer);
        EXPECT_EQ(timer, isOver ? before : TimerHandle::None);
    }
}

TEST_F(TimeServices, CountRealTimeWhileThePlayerIsAway) {
    service.Delay(10, Log("game"));
    service.Delay(10, Log("real"), true);
    game.world.Rest(60);
    // Game time has moved by a quarter of a second only, while the real-time delay of ten seconds
    // is long over.
    game.world.Frame(0.25);
    EXPECT_EQ(log, "real");
}

TEST_F(TimeServices, CallWhatWasDueInTheSameFrameLatestFirst) {
    TimerHandle first = service.Delay(1, Log("a"));
    service.Delay(1.5, [&] {
        log += "b";
        service.StopTimer(first);
        // A timer started during the calls waits for the next frame, which is why "c" is missing
        // from the first log.
        service.StartFrameTimer(1, Log("c"));
    });
    game.world.Frame(2);
    EXPECT_EQ(log, "ba") << "one that is due is called though another has just stopped it";
    EXPECT_EQ(first, TimerHandle::None);
    game.world.Frame(2);
    EXPECT_EQ(log, "bac");
}

TEST_F(TimeServices, CatchUpOnceAFrame) {
    service.StartTimer(1000, -1, Log("x"));
    game.world.Frame(3);
    EXPECT_EQ(log, "x");
    // Calls were due at 1, 2 and 3 seconds. The two left over come one a frame, and the third
    // short frame ends at 3.75 seconds, before the next is due.
    game.world.Frame(0.25);
    game.world.Frame(0.25);
    game.world.Frame(0.25);
    EXPECT_EQ(log, "xxx");
}

} // namespace
