#pragma once
#include "engine/core/Step.h"
#include "framework/Callback.h"
#include "utility/DateTime.h"

#include <optional>
#include <string>

namespace engine {
class Text;
}

// Time stamps, dates and what is left until then. A time stamp is std::uint64_t seconds since 1970, UTC; a
// date is the player's local time. "Now" is the server's time wherever it is known (NetworkTimeHelper).
// Weeks begin on Sunday.
namespace TimeUtility {

// Seconds by which the device's clock is ahead of UTC now. Conversions use it for all dates, so one from the
// other side of a change to summer time is an hour off, alike in both directions.
std::int64_t GetTimeStampDiffWithZone();
DateTime ConvertTimeStampToDate(std::uint64_t time);
std::uint64_t ConvertDateToTimeStamp(DateTime date);

// "2027-01-15 08:05:00" or "01/15/2027 08:05:00"; seconds, or the whole time, may be left out.
std::optional<DateTime> ConvertString2DateTime(const std::string& date);
std::string ConvertDateTime2String(DateTime date); // "2027-01-15 08:05:00"
std::optional<TimeSpan>
ConvertString2TimeSpan(std::string span); // "8:05:00" or "8:05", days as in "1.8:05:00"

bool IsSameDay(DateTime day1, DateTime day2);
bool IsSameDay(std::uint64_t stamp1, std::uint64_t stamp2);
bool IsToday(std::uint64_t timeStamp);
bool IsSameWeek(std::uint64_t stamp1, std::uint64_t stamp2);
std::uint64_t GetStartOfNextWeek(std::uint64_t timeStamp); // midnight before the next Sunday

// Dates leave out both ends of a range, time stamps include them.
bool IsBetweenRange(DateTime startDate, DateTime endDate);
bool IsBetweenRange(DateTime startDate, DateTime endDate, DateTime now);
bool IsBetweenRange(std::uint64_t startTime, std::uint64_t endTime);
bool IsBetweenRange(std::uint64_t startTime, std::uint64_t endTime, std::uint64_t now);

// At exactly the end a date is not yet past, a time stamp is.
bool IsDatePast(DateTime endDate);
bool IsDatePast(std::uint64_t endTime);
bool IsDatePast(std::uint64_t endTime, std::uint64_t now);

// Whether the date is fewer days ahead than this; always so once it is past.
bool IsInPeriodDays(DateTime date, int days);

// Until the next such weekday and time: a whole week if that is now.
TimeSpan TimeLeft(std::chrono::weekday day, int hour = 0, int minute = 0, int second = 0);
// Until that date; negative when it is past.
TimeSpan TimeLeft(int year, int month, int day, int hour, int minute, int second);
// Until that time today, or if it is past, so many hours after it.
TimeSpan TimeLeft(int hour, int minute, int second, int spanOffsetHour = 24);
// Whole seconds from the old time to the new one.
std::int64_t TimeLeft(DateTime nowTime, DateTime oldTime);

// Midnights between the two; negative if the second day is the earlier one.
int DaysLeft(DateTime date1, DateTime date2);
int DaysLeft(std::uint64_t date1, std::uint64_t date2);

TimeSpan CountdownOfDateFromNowOn(DateTime dateTime);       // negative when it is past
std::uint64_t CountdownOfDateFromNowOn(std::uint64_t time); // 0 when it is past

std::string FormatCountDownDHMS(std::int64_t lastSeconed); // "23:59:59", "11d  13:46:40"

// Shows the minutes and seconds left until so many seconds after the start, and calls back when that is past.
engine::Step
StartTimerMMSS(DateTime startTime, engine::Ref<engine::Text> timeText, double seconds, Callback<> callback);

} // namespace TimeUtility
