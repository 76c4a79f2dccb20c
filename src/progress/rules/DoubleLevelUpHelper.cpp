/*
 * Tells whether spins count double, from two independent sources: the weekly day, worked out anew
 * from settings and clock, and the hours for returning players, which TryStartHours finds in the
 * table and keeps in _hours and _showTime. TryStartHours also keeps the time of the last visit,
 * from which the days away are counted.
 */
#include "progress/rules/DoubleLevelUpHelper.h"

#include "config/LocalNotificationConfig.h"
#include "config/MapSettingConfig.h"
#include "framework/NetworkTimeHelper.h"
#include "userdata/UserDeviceLocalData.h"
#include "utility/TimeUtility.h"

namespace {

constexpr const char* kHoursKey = "doubleLevelUp_";
constexpr int kDefaultDays = 5; // a row counts from its days away on for so many days

DateTime Now() {
    return NetworkTimeHelper::Instance().GetNowTime();
}

// 24 for doubleLevelUp_24; 0 if it has no whole number.
int HoursOf(const LocalNotificationData& row) {
    const auto isOfNumber = [](char letter) { return (letter >= '0' && letter <= '9') || letter == '.'; };
    std::string number;
    std::ranges::copy_if(row.Key, std::back_inserter(number), isOfNumber);
    return NumberText::Read<std::uint16_t>(number).value_or(0);
}

} // namespace

bool DoubleLevelUpHelper::IsInDouble() const {
    // The setting DoubleLevelUpOn is asked within ShouldShowBill; it doesn't touch the hours.
    return (ShouldShowBill() && DaysLeft() == 0) || InDoubleHours();
}

bool DoubleLevelUpHelper::ShouldShowBill() const {
    return MapSettingConfig::Instance().IsOn("DoubleLevelUpOn") && DaysLeft() <= 1;
}

std::chrono::weekday DoubleLevelUpHelper::DoubleDay() const {
    const std::string day = MapSettingConfig::Instance().Read("DoubleLevelUpDay", "6");
    // Counted from Sunday as 0, so 6 is Saturday. A number outside 0 to 6 gives Saturday too.
    const int number = NumberText::Read<int>(day).value_or(0);
    return number >= 0 && number < 7 ? std::chrono::weekday(static_cast<unsigned>(number))
                                     : std::chrono::Saturday;
}

int DoubleLevelUpHelper::DaysLeft() const {
    // The difference of weekdays goes round the week and lies in 0 to 6: with Saturday as the day,
    // Friday gives 1 and Sunday 6.
    return static_cast<int>((DoubleDay() - std::chrono::weekday(DayOf(Now()))).count());
}

bool DoubleLevelUpHelper::TryStartHours() {
    // Leaves before the last visit is touched, so the days away aren't lost while the server's
    // time is unknown.
    if (!NetworkTimeHelper::Instance().IsServerTimeGetted())
        return false;
    SavedAtOnce<DateTime>& lastSeen = UserDeviceLocalData::Instance().DoubleLevelUpTime;
    const DateTime now = Now();
    const auto away = std::chrono::floor<std::chrono::days>(now - lastSeen.Get()).count();
    bool areDue = false;
    for (const LocalNotificationData& row : LocalNotificationConfig::Instance().GetDataList(kHoursKey)) {
        const auto time = TimeUtility::ConvertString2TimeSpan(row.Time);
        // A row for 3 days fits players who were away for 3 to 7 days.
        const bool isFor = std::ranges::any_of(
            row.LostDays, [away](int days) { return days <= away && away < days + kDefaultDays; });
        if (!time || !isFor)
            continue;
        const DateTime start = DayOf(now) + *time;
        const int hours = HoursOf(row);
        // The hours begin at the row's time today. With 10:00 and 24 hours, a player at 15:00 gets
        // the 19 that remain, one at 9:00 nothing yet. A key without a whole number gives 0 hours
        // and is passed over here.
        if (start >= now || now - start >= std::chrono::hours(hours))
            continue;
        _hours = hours; // of several rows the last
        _showTime = start;
        areDue = true;
    }
    // While hours are due the old visit stays, so a new run on the same day counts the days away
    // from it again and can find the same row.
    if (!areDue)
        lastSeen = now;
    return areDue;
}

bool DoubleLevelUpHelper::InDoubleHours() const {
    // Until hours are given, _showTime means nothing; the test for 0 comes first.
    return _hours != 0 && Now() - _showTime < std::chrono::hours(_hours);
}
