/*
 * Checks how TimeUtility converts dates, parts days and weeks, tests ranges and counts down,
 * against a clock that the tests set themselves. Stamps are seconds since 1970 in UTC while a
 * DateTime holds local time, so the zone takes part in each conversion between them. The zone
 * belongs to the whole process, so the fixture sets it first and puts UTC back at its end.
 */
#include "utility/TimeUtility.h"

#include "engine/core/Node.h"
#include "engine/view/Text.h"
#include "tests/TestGame.h"

#include <gtest/gtest.h>

using namespace std::chrono;

namespace {

// A clock at Friday, 2027-01-15, 08:00 local time, eight hours ahead of UTC.
struct TimeUtilities : testing::Test {
    // The zone has to be set before SetNow, which turns the local date into a stamp by way of the
    // zone. In such zone names the sign is reversed: CST-8 lies east of Greenwich, so 08:00 here
    // is 00:00 UTC.
    TimeUtilities() {
        engine::Clock::SetZone("CST-8");
        SetNow(friday);
    }
    ~TimeUtilities() override { engine::Clock::SetZone("UTC"); }

    void SetNow(DateTime date) { game.world.clock.SetUtc(static_cast<std::int64_t>(Stamp(date)) * 1000); }
    static std::uint64_t Stamp(DateTime date) { return TimeUtility::ConvertDateToTimeStamp(date); }

    TestGame game;
    const DateTime friday = MakeDateTime(2027, 1, 15, 8);
};

TEST_F(TimeUtilities, ConvertBetweenStampsAndLocalDates) {
    struct Case {
        const char* zone;
        std::uint64_t stamp;
        const char* date;
    };
    // EST5 takes five hours off stamp 0, which gives a local date before 1970 that must still turn
    // back into 0. 2'147'483'648 is 2^31, one more than a signed 32-bit number holds.
    const Case cases[] = {
        {"CST-8", 0, "1970-01-01 08:00:00"},
        {"EST5", 0, "1969-12-31 19:00:00"},
        {"IST-5:30", 1'800'000'000, "2027-01-15 13:30:00"},
        {"UTC", 2'147'483'648, "2038-01-19 03:14:08"},
        {"UTC", 4'102'444'800, "2100-01-01 00:00:00"},
    };
    for (const Case& c : cases) {
        engine::Clock::SetZone(c.zone);
        const DateTime date = TimeUtility::ConvertTimeStampToDate(c.stamp);
        EXPECT_EQ(TimeUtility::ConvertDateTime2String(date), c.date);
        EXPECT_EQ(Stamp(date), c.stamp) << c.date;
    }
    EXPECT_EQ(
        TimeUtility::ConvertDateTime2String(TimeUtility::ConvertTimeStampToDate(UINT64_MAX)),
        "9999-12-31 23:59:59")
        << "never";
}

TEST_F(TimeUtilities, ReadDates) {
    struct Case {
        const char* text;
        std::optional<DateTime> date;
    };
    // With slashes the month comes first: 2/9/2028 is 9 February. A time left out means midnight,
    // and 29 February exists in 2028 but not in 2027.
    const Case cases[] = {
        {"2028-02-29 23:59:58", MakeDateTime(2028, 2, 29, 23, 59, 58)},
        {"2028-02-29T23:59:58", MakeDateTime(2028, 2, 29, 23, 59, 58)},
        {"2/9/2028 7:05", MakeDateTime(2028, 2, 9, 7, 5)},
        {"2028-2-9", MakeDateTime(2028, 2, 9)},
        {"2027-02-29", std::nullopt},
        {"2027-13-01", std::nullopt},
        {"2027-01-01 noon", std::nullopt},
        {"tomorrow", std::nullopt},
        {"", std::nullopt},
    };
    for (const Case& c : cases)
        EXPECT_EQ(TimeUtility::ConvertString2DateTime(c.text), c.date) << c.text;
}

TEST_F(TimeUtilities, BeginDaysAtLocalMidnightAndWeeksOnSunday) {
    const DateTime sunday = MakeDateTime(2027, 1, 17);
    // Local midnight is 16:00 UTC on Saturday, so days counted in UTC would fail here.
    EXPECT_FALSE(TimeUtility::IsSameDay(Stamp(sunday) - 1, Stamp(sunday)));
    EXPECT_TRUE(TimeUtility::IsSameDay(Stamp(sunday), Stamp(sunday) + 86'399));
    EXPECT_FALSE(TimeUtility::IsSameWeek(Stamp(sunday) - 1, Stamp(sunday)));
    EXPECT_TRUE(TimeUtility::IsSameWeek(Stamp(sunday), Stamp(sunday) + 7 * 86'400 - 1));
    EXPECT_EQ(TimeUtility::GetStartOfNextWeek(Stamp(sunday) - 1), Stamp(sunday));
    EXPECT_EQ(TimeUtility::GetStartOfNextWeek(Stamp(sunday)), Stamp(sunday + days(7)));

    // Midnights are counted, not spans of 24 hours: two minutes across one give 1, nearly a whole
    // day within one date gives 0.
    EXPECT_EQ(TimeUtility::DaysLeft(sunday - minutes(1), sunday + minutes(1)), 1);
    EXPECT_EQ(TimeUtility::DaysLeft(Stamp(sunday) + 60, Stamp(sunday) + 86'340), 0);
    EXPECT_EQ(TimeUtility::DaysLeft(sunday, sunday - seconds(1)), -1);
    EXPECT_TRUE(TimeUtility::IsInPeriodDays(sunday, 3));
    EXPECT_FALSE(TimeUtility::IsInPeriodDays(sunday, 2));
}

TEST_F(TimeUtilities, CountTheEndsOfARangeForStampsOnly) {
    const std::uint64_t now = Stamp(friday);
    const auto tick = TimeSpan(1);
    EXPECT_TRUE(TimeUtility::IsBetweenRange(now, now));
    EXPECT_FALSE(TimeUtility::IsBetweenRange(now + 1, now + 2));
    EXPECT_FALSE(TimeUtility::IsBetweenRange(now - 2, now - 1));
    // Dates leave both ends out, unlike the stamps above, so a range that starts or ends at this
    // very moment does not hold it.
    EXPECT_TRUE(TimeUtility::IsBetweenRange(friday - tick, friday + tick));
    EXPECT_FALSE(TimeUtility::IsBetweenRange(friday, friday + tick));
    EXPECT_FALSE(TimeUtility::IsBetweenRange(friday - tick, friday));

    EXPECT_TRUE(TimeUtility::IsDatePast(now));
    EXPECT_FALSE(TimeUtility::IsDatePast(now + 1));
    EXPECT_FALSE(TimeUtility::IsDatePast(friday));
    EXPECT_TRUE(TimeUtility::IsDatePast(friday - tick));
}

TEST_F(TimeUtilities, TellWhatIsLeft) {
    const TimeSpan week = weeks(1), second = seconds(1);
    SetNow(friday + second);
    EXPECT_EQ(TimeUtility::TimeLeft(Friday, 8), week - second);
    EXPECT_EQ(TimeUtility::TimeLeft(Friday, 8, 0, 1), week) << "the next such moment";
    EXPECT_EQ(TimeUtility::TimeLeft(Friday, 8, 0, 2), second);
    EXPECT_EQ(TimeUtility::TimeLeft(Thursday, 8), days(6) - second);
    EXPECT_EQ(TimeUtility::TimeLeft(8, 0, 0), days(1) - second);
    // The last 6 is a step in hours: after 8:00 comes 14:00.
    EXPECT_EQ(TimeUtility::TimeLeft(8, 0, 0, 6), hours(6) - second);
    EXPECT_EQ(TimeUtility::TimeLeft(8, 0, 1), TimeSpan(0));
    EXPECT_EQ(TimeUtility::TimeLeft(2027, 1, 15, 8, 0, 0), -second);
    // The 1.9 seconds are cut towards zero, to -1 and not -2.
    EXPECT_EQ(TimeUtility::TimeLeft(friday, friday + milliseconds(1900)), -1);
    EXPECT_EQ(TimeUtility::CountdownOfDateFromNowOn(friday), -second);
    EXPECT_EQ(TimeUtility::CountdownOfDateFromNowOn(Stamp(friday) + 5), 4u);
    EXPECT_EQ(TimeUtility::CountdownOfDateFromNowOn(Stamp(friday)), 0u);
}

TEST_F(TimeUtilities, WriteCountDowns) {
    // 1'000'000 seconds are 11 days (950'400) and 49'600 seconds, or 13:46:40. The last case does
    // not fit into 32 bits.
    const std::pair<std::int64_t, const char*> cases[] = {
        {-5, "00:00:00"},
        {0, "00:00:00"},
        {59, "00:00:59"},
        {3'599, "00:59:59"},
        {3'725, "01:02:05"},
        {86'399, "23:59:59"},
        {86'400, "1d  00:00:00"},
        {1'000'000, "11d  13:46:40"},
        {8'640'000'000, "100000d  00:00:00"},
    };
    for (const auto& [seconds, text] : cases)
        EXPECT_EQ(TimeUtility::FormatCountDownDHMS(seconds), text);
}

TEST_F(TimeUtilities, CountDownOnALabel) {
    auto* label = engine::Node::Create("label")->Add<engine::Text>();
    bool isOver = false;
    engine::StepHost host;
    // The start lies a minute back, so 3725.9 - 60 = 3665.9 seconds are left, shown as 61:05: the
    // fraction is dropped and minutes run past 59.
    host.Start(TimeUtility::StartTimerMMSS(friday - minutes(1), label, 3725.9, [&] { isOver = true; }));
    EXPECT_EQ(label->text, "61:05");
    game.Play(5, 1);
    EXPECT_EQ(label->text, "61:00");
    // Still 0.9 seconds to go, so the label reads 00:00 before the callback is called.
    game.Play(3660, 1);
    EXPECT_EQ(label->text, "00:00");
    EXPECT_FALSE(isOver);
    game.Play(1, 1);
    EXPECT_TRUE(isOver);
}

} // namespace
