#pragma once
#include <chrono>
#include <cstdint>

using TimeSpan = std::chrono::duration<std::int64_t, std::ratio<1, 10'000'000>>;

// A calendar date with its time of day, as a clock on the player's wall shows it: without a time zone. The
// game's one type for dates; moments that are stored or sent are time stamps (utility/TimeUtility.h).
//
//   const DateTime noon = MakeDateTime(2027, 1, 15, 12);
//   if (DayOf(date) == DayOf(noon)) ...                               // then noon - date is a TimeSpan
//   std::chrono::year_month_day(DayOf(date)).month()                  // also year(), day()
//   std::chrono::weekday(DayOf(date)) == std::chrono::Sunday
//   std::chrono::hh_mm_ss(date - DayOf(date)).hours()                 // also minutes(), seconds()
using DateTime = std::chrono::local_time<TimeSpan>;

inline std::chrono::local_days DayOf(DateTime date) {
    return std::chrono::floor<std::chrono::days>(date);
}

inline DateTime
MakeDateTime(int year, unsigned month, unsigned day, int hour = 0, int minute = 0, int second = 0) {
    using namespace std::chrono;
    const year_month_day date(std::chrono::year{year}, std::chrono::month{month}, std::chrono::day{day});
    return local_days(date) + hours(hour) + minutes(minute) + seconds(second);
}
