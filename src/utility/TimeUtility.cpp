/*
 * Converts between time stamps, local dates and texts, and measures both kinds against the current
 * time. A stamp becomes a date by adding the device's zone offset and comes back by subtracting
 * it, so questions about days and weeks are answered on local dates even when stamps are given.
 * The current time comes from NetworkTimeHelper, the zone offset from the World's clock. Where an
 * overload takes the current time as its last argument, the shorter one just fills it in.
 */
#include "utility/TimeUtility.h"

#include "engine/core/World.h"
#include "engine/view/Text.h"
#include "framework/NetworkTimeHelper.h"
#include "utility/CacheUtility.h"
#include "utility/StringParsing.h"

#include <cstdio>
#include <ctime>

using namespace std::chrono;

namespace {

constexpr std::uint64_t kLastTime = 253'402'300'799; // the end of the year 9999; "never" may lie beyond

constexpr const char* kDateFormats[] = {
    "%Y-%m-%d %H:%M:%S",
    "%Y-%m-%dT%H:%M:%S",
    "%Y-%m-%d %H:%M",
    "%Y-%m-%d",
    "%m/%d/%Y %H:%M:%S",
    "%m/%d/%Y %H:%M",
    "%m/%d/%Y",
};

DateTime Now() {
    return NetworkTimeHelper::Instance().GetNowTime();
}

std::uint64_t NowStamp() {
    return NetworkTimeHelper::Instance().GetNowTimeStamp();
}

local_days StartOfWeek(std::uint64_t time) {
    const local_days day = DayOf(TimeUtility::ConvertTimeStampToDate(time));
    // The difference of two weekdays is 0 to 6 days, never negative, so this steps back to Sunday:
    // three days from a Wednesday, none from a Sunday.
    return day - (weekday(day) - Sunday);
}

} // namespace

std::int64_t TimeUtility::GetTimeStampDiffWithZone() {
    // The division turns milliseconds into seconds.
    return engine::Clock::ZoneOffset(engine::World::Current().clock.Utc()) / 1000;
}

DateTime TimeUtility::ConvertTimeStampToDate(std::uint64_t time) {
    // Capped before the cast, since a stamp beyond the signed range would turn negative; the
    // largest one would become -1.
    const auto seconds = static_cast<std::int64_t>(std::min(time, kLastTime));
    return DateTime(std::chrono::seconds(seconds + GetTimeStampDiffWithZone()));
}

std::uint64_t TimeUtility::ConvertDateToTimeStamp(DateTime date) {
    return duration_cast<seconds>(date.time_since_epoch()).count() - GetTimeStampDiffWithZone();
}

std::optional<DateTime> TimeUtility::ConvertString2DateTime(const std::string& date) {
    for (const char* format : kDateFormats) {
        std::tm parts{};
        const char* end = strptime(date.c_str(), format, &parts);
        // A format fits only if it uses up the whole text. "2027-01-15 08:05" fails at the first
        // format for want of seconds, and the date-only format would leave the time over.
        if (!end || *end)
            continue;
        // std::tm counts years from 1900 and months from 0.
        const DateTime result = MakeDateTime(
            parts.tm_year + 1900, parts.tm_mon + 1, parts.tm_mday, parts.tm_hour, parts.tm_min, parts.tm_sec);
        // strptime takes days up to 31 in any month, so the day is read back from the result; if
        // it differs, the month has no such day.
        const bool isInCalendar = year_month_day(DayOf(result)).day() == day(parts.tm_mday); // no 30 February
        return isInCalendar ? std::optional(result) : std::nullopt;
    }
    return std::nullopt;
}

std::string TimeUtility::ConvertDateTime2String(DateTime date) {
    const year_month_day day(DayOf(date));
    const hh_mm_ss time(date - DayOf(date));
    char text[64];
    std::snprintf(
        text,
        sizeof text,
        "%04d-%02u-%02u %02d:%02d:%02d",
        static_cast<int>(day.year()),
        static_cast<unsigned>(day.month()),
        static_cast<unsigned>(day.day()),
        static_cast<int>(time.hours().count()),
        static_cast<int>(time.minutes().count()),
        static_cast<int>(time.seconds().count()));
    return text;
}

std::optional<TimeSpan> TimeUtility::ConvertString2TimeSpan(std::string span) {
    constexpr int kUnits[] = {86400, 3600, 60, 1}; // seconds
    const std::size_t point = span.find('.');
    // A point before the first colon ends the days. All forms are brought to one, with days in
    // front: "1.8:05:00" becomes "1:8:05:00" and "8:05" becomes "0:8:05". A missing point or colon
    // counts as npos, the largest position.
    if (point < span.find(':'))
        span[point] = ':';
    else
        span.insert(0, "0:");
    const std::vector<std::string> parts = StringUtility::Split(span, ':');
    if (parts.size() != 3 && parts.size() != 4)
        return std::nullopt;
    std::int64_t sum = 0;
    for (std::size_t i = 0; i < parts.size(); ++i) {
        const auto part = NumberText::Read<std::uint16_t>(parts[i]);
        // Only minutes and seconds are held below 60. Hours may go on, so "30:00" is thirty hours.
        if (!part || (i >= 2 && *part > 59))
            return std::nullopt;
        sum += std::int64_t{*part} * kUnits[i];
    }
    return seconds(sum);
}

bool TimeUtility::IsSameDay(DateTime day1, DateTime day2) {
    return DayOf(day1) == DayOf(day2);
}

bool TimeUtility::IsSameDay(std::uint64_t stamp1, std::uint64_t stamp2) {
    return IsSameDay(ConvertTimeStampToDate(stamp1), ConvertTimeStampToDate(stamp2));
}

bool TimeUtility::IsToday(std::uint64_t timeStamp) {
    return IsSameDay(timeStamp, NowStamp());
}

bool TimeUtility::IsSameWeek(std::uint64_t stamp1, std::uint64_t stamp2) {
    // Comparing the Sundays themselves keeps a week in one piece when it runs across New Year.
    return StartOfWeek(stamp1) == StartOfWeek(stamp2);
}

std::uint64_t TimeUtility::GetStartOfNextWeek(std::uint64_t timeStamp) {
    return ConvertDateToTimeStamp(StartOfWeek(timeStamp) + weeks(1));
}

bool TimeUtility::IsBetweenRange(DateTime startDate, DateTime endDate) {
    return IsBetweenRange(startDate, endDate, Now());
}

bool TimeUtility::IsBetweenRange(DateTime startDate, DateTime endDate, DateTime now) {
    return startDate < now && now < endDate;
}

bool TimeUtility::IsBetweenRange(std::uint64_t startTime, std::uint64_t endTime) {
    return IsBetweenRange(startTime, endTime, NowStamp());
}

bool TimeUtility::IsBetweenRange(std::uint64_t startTime, std::uint64_t endTime, std::uint64_t now) {
    return startTime <= now && now <= endTime;
}

bool TimeUtility::IsDatePast(DateTime endDate) {
    return endDate < Now();
}

bool TimeUtility::IsDatePast(std::uint64_t endTime) {
    return IsDatePast(endTime, NowStamp());
}

bool TimeUtility::IsDatePast(std::uint64_t endTime, std::uint64_t now) {
    return now >= endTime;
}

bool TimeUtility::IsInPeriodDays(DateTime date, int days) {
    // Counts midnights, not spans of 24 hours: at 23:00, a date at 01:00 tomorrow is already one
    // day ahead and not within a period of 1.
    return DaysLeft(Now(), date) < days;
}

TimeSpan TimeUtility::TimeLeft(weekday day, int hour, int minute, int second) {
    const DateTime now = Now();
    const local_days today = DayOf(now);
    // The weekday difference is 0 to 6 days, so with a time within the day, next can be behind now
    // only if it falls on today; the line below then adds a week. On a Wednesday at 10:00,
    // Wednesday 09:00 is 6 days and 23 hours away.
    const DateTime next = today + (day - weekday(today)) + hours(hour) + minutes(minute) + seconds(second);
    return next > now ? next - now : next - now + weeks(1);
}

TimeSpan TimeUtility::TimeLeft(int year, int month, int day, int hour, int minute, int second) {
    return MakeDateTime(year, month, day, hour, minute, second) - Now();
}

TimeSpan TimeUtility::TimeLeft(int hour, int minute, int second, int spanOffsetHour) {
    const DateTime now = Now();
    const TimeSpan left = DayOf(now) + hours(hour) + minutes(minute) + seconds(second) - now;
    // At exactly that time the rest is 0 and gets no offset. An hour after it, an offset of 24
    // gives 23 hours; an offset shorter than the time gone by leaves the result negative.
    return left < TimeSpan(0) ? left + hours(spanOffsetHour) : left;
}

std::int64_t TimeUtility::TimeLeft(DateTime nowTime, DateTime oldTime) {
    return duration_cast<seconds>(nowTime - oldTime).count();
}

int TimeUtility::DaysLeft(DateTime date1, DateTime date2) {
    return (DayOf(date2) - DayOf(date1)).count();
}

int TimeUtility::DaysLeft(std::uint64_t date1, std::uint64_t date2) {
    return DaysLeft(ConvertTimeStampToDate(date1), ConvertTimeStampToDate(date2));
}

TimeSpan TimeUtility::CountdownOfDateFromNowOn(DateTime dateTime) {
    return dateTime - Now();
}

std::uint64_t TimeUtility::CountdownOfDateFromNowOn(std::uint64_t time) {
    const std::uint64_t now = NowStamp();
    // Compared before subtracting, because an unsigned difference below 0 would wrap around to a
    // huge number.
    return time > now ? time - now : 0;
}

std::string TimeUtility::FormatCountDownDHMS(std::int64_t lastSeconed) {
    // A negative rest shows as 00:00:00. For 1,000,000 seconds, 11 days take 950,400, and the
    // remaining 49,600 are 13:46:40.
    const std::int64_t left = std::max<std::int64_t>(lastSeconed, 0);
    const int time = left % 86'400;
    char text[32];
    std::snprintf(text, sizeof text, "%02d:%02d:%02d", time / 3600, time / 60 % 60, time % 60);
    return left == time ? text : std::to_string(left / 86'400) + "d  " + text;
}

// A coroutine that waits between its rounds, so it takes its arguments by value to keep them over
// the waits. If the end is already past, it calls back without waiting.
engine::Step TimeUtility::StartTimerMMSS(
    DateTime startTime, engine::Ref<engine::Text> timeText, double seconds, Callback<> callback) {
    // The end is fixed once and each round measures the rest anew, so late wake-ups do not add up.
    // A fraction of a second is cut from the duration.
    const DateTime end = startTime + std::chrono::seconds(static_cast<std::int64_t>(seconds));
    while (!IsDatePast(end)) {
        const auto left = duration_cast<std::chrono::seconds>(CountdownOfDateFromNowOn(end)).count();
        char text[32];
        // Minutes are not folded into hours: 3,600 seconds show as 60:00.
        std::snprintf(
            text, sizeof text, "%02d:%02d", static_cast<int>(left / 60), static_cast<int>(left % 60));
        // Tested anew in each round; without a text, the countdown and the callback still go on.
        if (timeText)
            timeText->text = text;
        co_await CacheUtility::WaitFor1Second();
    }
    callback();
}
