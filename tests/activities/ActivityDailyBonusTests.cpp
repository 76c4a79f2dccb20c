/*
 * Plays through days of game time to see which calendar bonuses can be taken and in what order the
 * calendar windows come up. The calendars keep their progress in Records that the test owns, so
 * two events can share one or have their own. Time starts from a fixed answer of the test's server
 * and goes on with the frames played.
 */
#include "activities/windows/ActivityDailyBonus.h"

#include "activities/rules/ActivityDailyBonusHandler.h"
#include "framework/NetworkTimeHelper.h"
#include "tests/OnlineGame.h"
#include "tests/WindowGame.h"
#include "ui/windows/PopWindowManager.h"
#include "utility/TimeUtility.h"

namespace {

constexpr std::int64_t kNow = 1'800'000'000, kDay = 86'400;

// What an event would keep in the player's records.
struct Records {
    int day = 0;
    DateTime last;
};

struct Calendar : ActivityDailyBonusHandler {
    // Three rewards, so the days run from 0 to 2. In the initializer, &records is the address of
    // the caller's object, which has to outlive the calendar.
    Calendar(const ActivityBase& event, Records& records, bool breakSign)
        : ActivityDailyBonusHandler(event, {{1, 2, 3}, breakSign}), records(&records) {}
    int WhichDay() const override { return records->day; }
    DateTime LastGainDate() const override { return records->last; }
    void SetWhichDay(int day) override { records->day = day; }
    void SetLastGainDate(DateTime date) override { records->last = date; }

    Records* records;
};

struct EventWithCalendar : ActivityBase {
    // The base is built before the calendar, which is handed a reference to it.
    EventWithCalendar(Records& records, std::int64_t start, bool breakSign = false)
        : ActivityBase(Row(start)), calendar(*this, records, breakSign) {}
    ActivityDailyBonusHandler* DailyBonusHandler() const override { return &calendar; }
    static ::ActivityData Row(std::int64_t start) {
        ::ActivityData row;
        row.StartDate = start;
        return row;
    }

    // Mutable because the const DailyBonusHandler() hands out a pointer through which days are
    // collected.
    mutable Calendar calendar;
};

struct DailyBonusCalendars : WindowGame {
    DailyBonusCalendars() {
        server.Connect(world);
        WaitFor([] { return NetworkTimeHelper::Instance().IsServerTimeGetted(); }, 0.01);
    }
    // Gives one character for a day: the number of the bonus taken, or '-' if there was none. It
    // then plays that day in frames of an hour, so the next call begins a day later.
    std::string Collect(EventWithCalendar& event, int days) {
        std::string taken;
        for (int i = 0; i < days; ++i) {
            if (event.calendar.CanGainBonus()) {
                taken += std::to_string(event.calendar.WhichDay());
                event.calendar.GetDayBonus();
            } else {
                taken += '-';
            }
            EXPECT_FALSE(event.calendar.CanGainBonus()) << "once a day";
            Play(kDay, 3600);
        }
        return taken;
    }

    // In milliseconds, the same moment as kNow.
    const TestServer server{"", "", R"({"routes": {"/time": {"body": "{\"Timestamp\": 1800000000000}"}}})"};
    Records records;
};

TEST_F(DailyBonusCalendars, PayEachDayOnceAndEndWithTheLast) {
    EventWithCalendar event(records, kNow);
    EXPECT_EQ(Collect(event, 1), "0");
    // Two days go by without a visit. Without breakSign the calendar still goes on with 1 and 2,
    // and has nothing for the two days after.
    Play(2 * kDay, 3600);
    EXPECT_EQ(Collect(event, 4), "12--");
    // Seven days have been played by now. The records still hold the finished calendar, but the
    // later start makes it begin at 0 again.
    EventWithCalendar next(records, kNow + 7 * kDay);
    EXPECT_EQ(Collect(next, 1), "0");

    EventWithCalendar strict(records, kNow + 8 * kDay, /*breakSign=*/true);
    EXPECT_EQ(Collect(strict, 2), "01");
    Play(kDay, 3600);
    // With breakSign the gap sends the player back to 0 instead of on to 2.
    EXPECT_EQ(Collect(strict, 3), "012") << "a day was missed";
    Play(2 * kDay, 3600);
    // A gap after the last bonus doesn't start the calendar anew.
    EXPECT_EQ(Collect(strict, 1), "-");
    EXPECT_GT(Gain(), 0u);
}

TEST_F(DailyBonusCalendars, AreShownOneAfterTheOtherBeforeTheDailyBonus) {
    Records others;
    EventWithCalendar second(records, kNow), first(others, kNow);
    ActivityDailyBonusManager& manager = ActivityDailyBonusManager::Instance();
    manager.RegisterWindow({1, &second});
    // The one with 2 is shown before the one with 1, though it was registered later: the first
    // Collect moves others to 1 while records stays at 0.
    manager.RegisterWindow({2, &first});
    PopWindowManager::Instance()->TryPopDailyBonus();
    PopWindowManager::Instance()->TryPopDailyBonus();
    Play(1);
    ASSERT_TRUE(IsOpen("ActivityDailyBonus"));
    Press("Collect");
    EXPECT_EQ(others.day, 1);
    Play(3);
    ASSERT_TRUE(IsOpen("ActivityDailyBonus"));
    EXPECT_EQ(records.day, 0);
    Press("Collect");
    Play(3);
    EXPECT_EQ(records.day, 1);
    EXPECT_TRUE(IsOpen("DailyBonus"));
}

} // namespace
