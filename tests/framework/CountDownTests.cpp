#include "engine/view/Text.h"
#include "framework/NetworkTimeHelper.h"
#include "framework/SimpleCountDown.h"
#include "framework/StartOfDayCountDown.h"
#include "framework/TickPool.h"
#include "framework/TimerSystem.h"
#include "tests/TestGame.h"

#include <gtest/gtest.h>

#include <chrono>

using namespace engine;

namespace {

constexpr std::uint64_t kNow = 1'800'000'000; // when a test game begins; 08:00 on a Friday

SimpleCountDown& MakeCountDown() {
    Node* node = Node::Create("count-down");
    auto* countDown = node->Add<SimpleCountDown>();
    countDown->countDown = Node::Create("text", node)->Add<Text>();
    return *countDown;
}

TEST(SimpleCountDown, ShowsWhatIsLeftAndCallsBackOnce) {
    TestGame game;
    SimpleCountDown& countDown = MakeCountDown();
    const std::string& text = countDown.countDown->text;
    int calls = 0;
    countDown.Init(kNow + 3, "", [&] {
        ++calls;
        countDown.Init(kNow + 90'000, "over");
    });
    std::string shown;
    for (int i = 0; i < 4; ++i) {
        game.world.Frame(1);
        shown += text + " ";
    }
    EXPECT_EQ(shown, "00:00:02 00:00:01 00:00:00 1d  00:59:56 ") << "set anew by its own end, it goes on";
    EXPECT_EQ(calls, 1);
    game.world.Frame(90'000);
    EXPECT_EQ(text, "over");

    countDown.Init(kNow, "too late", [&] { ++calls; });
    game.world.Frame(1);
    EXPECT_EQ(text, "too late");
    EXPECT_EQ(calls, 1);
}

TEST(SimpleCountDown, StandsStillWhileItsTextIsHidden) {
    TestGame game;
    SimpleCountDown& countDown = MakeCountDown();
    int calls = 0;
    countDown.Init(kNow + 5, "over", [&] { ++calls; });
    game.world.Frame(1);
    EXPECT_TRUE(countDown.IsCounting());
    Node& text = countDown.countDown->GetNode();
    text.SetActive(false);
    game.world.Frame(60);
    EXPECT_EQ(calls, 0);
    text.SetActive(true);
    game.world.Frame(1);
    EXPECT_EQ(calls, 1);
    text.Destroy();
    game.world.Frame(1);
    game.world.Frame(1);
}

struct TickPools : testing::Test {
    TestGame game;
    TickPool& pool = TickPool::Instance();
    int calls = 0;
    const Callback<> count = [this] { ++calls; };
};

TEST_F(TickPools, GiveTheLowestFreeIndex) {
    EXPECT_EQ(pool.RegisterTicker(kNow, count), TickPool::kNoTicker);
    EXPECT_EQ(pool.RegisterTicker(kNow + 1, count), 0);
    EXPECT_EQ(pool.RegisterTicker(kNow + 100, count), 1);
    game.world.Frame(5); // the end passes before the first frame
    EXPECT_EQ(calls, 1);
    EXPECT_FALSE(pool.IsTickerWorking(0));
    EXPECT_FALSE(pool.UpdateTicker(0, kNow + 50, count));
    EXPECT_FALSE(pool.UnRegisterTicker(TickPool::kNoTicker));
    EXPECT_EQ(pool.RegisterTicker(kNow + 10, count), 0);
    EXPECT_TRUE(pool.UnRegisterTicker(0));
    EXPECT_TRUE(pool.UpdateTicker(1, kNow + 20, count));
    game.world.Frame(20);
    EXPECT_EQ(calls, 2);
}

TEST_F(TickPools, KeepATickerThatItsOwnEndSetsAnew) {
    pool.RegisterTicker(kNow + 10, [this] {
        EXPECT_EQ(pool.RegisterTicker(kNow + 100, {}), 1) << "its index is not free yet";
        EXPECT_TRUE(pool.UpdateTicker(0, kNow + 20, count));
    });
    game.world.Frame(10);
    EXPECT_TRUE(pool.IsTickerWorking(0));
    game.world.Frame(10);
    EXPECT_EQ(calls, 1);
    EXPECT_FALSE(pool.IsTickerWorking(0));
}

struct Diary : Object {
    Diary() { StartOfDayCountDown::Instance().onStartOfDay.Add(this, &Diary::OnStartOfDay); }
    void OnStartOfDay() { days.push_back(World::Current().clock.Utc() / 1000); }
    std::vector<std::uint64_t> days; // when they began
};

TEST(StartOfDayCountDown, CallsAtEachLocalMidnight) {
    TestGame game;
    Clock::SetZone("CET-1CEST,M3.5.0,M10.5.0/3");
    constexpr std::uint64_t kSaturday =
        1'806'105'600; // 2027-03-27, midnight UTC; summer time begins on Sunday
    game.world.clock.SetUtc(kSaturday * 1000);
    const Diary diary;
    game.Play(3 * 86'400, 1800);
    const std::vector<std::uint64_t> midnights{
        kSaturday + 23 * 3600, kSaturday + 46 * 3600, kSaturday + 70 * 3600};
    EXPECT_EQ(diary.days, midnights);

    game.world.clock.SetUtc(kSaturday * 1000); // a clock that was ahead is put right
    game.Play(3 * 86'400, 1800);
    EXPECT_EQ(diary.days.size(), 3u) << "the same days again";
    game.Play(86'400, 1800);
    EXPECT_EQ(diary.days.size(), 4u);
    Clock::SetZone("UTC0");
}

// All that a busy lobby counts, for a week in frames of a second.
TEST(Timers, PlayAWeekInSeconds) {
    constexpr int kEach = 12;
    constexpr int kWeek = 7 * 86'400;
    TestGame game;
    const Diary diary;
    int hours = 0, seconds = 0;
    std::vector<Ref<SimpleCountDown>> countDowns;
    std::function<void(int, std::uint64_t)> startHour = [&](int index, std::uint64_t end) {
        TickPool::Instance().UpdateTicker(index, end, [&, index, end] {
            ++hours;
            startHour(index, end + 3600);
        });
    };
    for (int i = 0; i < kEach; ++i) {
        startHour(TickPool::Instance().RegisterTicker(kNow + 1, {}), kNow + 3600);
        TimerSystem::Instance().AddTimerTask([&](int) { ++seconds; }, 1, 0);
        SimpleCountDown& countDown = MakeCountDown();
        countDown.Init(kNow + kWeek + 60);
        countDowns.push_back(&countDown);
    }

    const auto start = std::chrono::steady_clock::now();
    game.Play(kWeek, 1);
    const std::chrono::duration<double> spent = std::chrono::steady_clock::now() - start;
    RecordProperty("seconds", std::to_string(spent.count()));
    EXPECT_EQ(diary.days.size(), 7u);
    EXPECT_EQ(hours, kEach * 7 * 24);
    EXPECT_EQ(seconds, kEach * kWeek);
    EXPECT_EQ(countDowns.back()->countDown->text, "00:01:00");
}

} // namespace
