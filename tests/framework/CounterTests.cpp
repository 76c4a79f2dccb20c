#include "framework/CallbackCount.h"
#include "framework/SimpleCounter.h"

#include <gtest/gtest.h>

namespace {

TEST(SimpleCounter, KeepsWhatIsOverForTheNextPeriod) {
    SimpleCounter counter;
    EXPECT_FALSE(counter.Counter(5));
    counter.StartCounter(1, 2);
    std::string heard;
    for (int i = 0; i < 8; ++i)
        heard += counter.Counter(0.6f) ? "x" : ".";
    EXPECT_EQ(heard, ".x.xx...");
    EXPECT_FALSE(counter.IsCountering());

    counter.StartCounter(1, -1);
    for (int i = 0; i < 100; ++i)
        EXPECT_TRUE(counter.Counter(1.5f));
}

TEST(CallbackCount, CallsBackOnceWhenAllHasEnded) {
    int calls = 0;
    CallbackCount count([&] { ++calls; });
    count.IncreaseCount();
    count.IncreaseCount();
    count.DecreaseCount();
    EXPECT_EQ(calls, 0);
    count.DecreaseCount();
    EXPECT_EQ(calls, 1);
    count.IncreaseCount();
    count.DecreaseCount();
    EXPECT_EQ(calls, 1);
}

} // namespace
