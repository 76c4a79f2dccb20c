#include "lobby/notifications/NotificationSchedulers.h"

#include "config/LocalNotificationConfig.h"
#include "engine/core/Log.h"
#include "lobby/rules/DailyBonusManager.h"
#include "lobby/rules/HourBonusManager.h"
#include "tables/RewardType.h"
#include "userdata/UserBasicData.h"
#include "utility/TimeUtility.h"

#include <algorithm>
#include <iterator>

using namespace std::chrono;
using NotificationSchedulers::kMostTimes;

namespace {

using Times = std::vector<DateTime>;

TimeSpan ReadSpan(const std::string& text) {
    return TimeUtility::ConvertString2TimeSpan(text).value_or(
        TimeSpan(0)); // the check of the content has read it
}

bool IsWheelNext() {
    return HourBonusManager::Instance().GetCurRewardType() == RewardType::Wheel;
}

// So long after the goodbye, whatever the player has collected.
Times TestScheduler(const NewLocalNotificationData& data, DateTime now) {
    return {now + ReadSpan(data.Time)};
}

// At the first of two times of day at which the player can collect it.
Times DayBonusScheduler(const NewLocalNotificationData& data, DateTime now) {
    const DateTime today = DayOf(now), first = today + ReadSpan(data.Time);
    const DateTime second = today + ReadSpan(data.ExtraParams);
    if (DailyBonusManager::Instance().CanGainDailyBonus()) {
        if (now < first)
            return {first};
        if (now < second)
            return {second};
    }
    return {first + days(1)};
}

Times BonusWheelScheduler(const NewLocalNotificationData& data, DateTime now) {
    if (!IsWheelNext())
        return {};
    const std::int64_t left = HourBonusManager::Instance().GetLeftTime();
    return {now + (left < 1 ? ReadSpan(data.Time) : seconds(left))};
}

// So many bonuses after the next one. One that is ready already has a time of its own.
Times HourBonusScheduler(const NewLocalNotificationData& data, DateTime now) {
    if (IsWheelNext())
        return {};
    const HourBonusManager& bonus = HourBonusManager::Instance();
    const int skipped = NumberText::Read<int>(data.ExtraParams).value_or(0);
    const std::int64_t left = bonus.GetLeftTime() + std::int64_t{bonus.HourBonusInterval()} * skipped;
    if (left >= 1)
        return {now + seconds(left)};
    return skipped == 0 ? Times{now + ReadSpan(data.Time)} : Times{};
}

Times DayInPeriodScheduler(const NewLocalNotificationData& data, DateTime now) {
    const DateTime start = *TimeUtility::ConvertString2DateTime(data.StartDate);
    const DateTime end = *TimeUtility::ConvertString2DateTime(data.EndDate);
    Times times;
    if (now < start)
        return times;
    for (DateTime time = start + ReadSpan(data.Time); time <= end && std::ssize(times) < kMostTimes;
         time += days(1)) {
        if (time > now)
            times.push_back(time);
    }
    return times;
}

Times WeekScheduler(const NewLocalNotificationData& data, DateTime now) {
    const weekday day(*NumberText::Read<unsigned>(data.Day));
    const DateTime time = DayOf(now) + (day - weekday(DayOf(now))) + ReadSpan(data.Time);
    return {time < now ? time + weeks(1) : time};
}

struct Scheduler {
    LocalNotificationScheduleType type;
    Times (*schedule)(const NewLocalNotificationData& data, DateTime now);
};
constexpr Scheduler kSchedulers[] = {
    {LocalNotificationScheduleType::Test, TestScheduler},
    {LocalNotificationScheduleType::DayBonus, DayBonusScheduler},
    {LocalNotificationScheduleType::BonusWheel, BonusWheelScheduler},
    {LocalNotificationScheduleType::HourBonus, HourBonusScheduler},
    {LocalNotificationScheduleType::DayInPeriod, DayInPeriodScheduler},
    {LocalNotificationScheduleType::Week, WeekScheduler},
};

} // namespace

Times NotificationSchedulers::ParseAndSchedule(const NewLocalNotificationData& data, DateTime now) {
    const float paid = UserBasicData::Instance().TotalPayAmount;
    if (!NewLocalNotificationConfig::PassesRecharge(data.Recharge, paid).value_or(false))
        return {};
    const auto scheduler =
        std::ranges::find(kSchedulers, data.LocalNotificationScheduleType, &Scheduler::type);
    if (scheduler != std::end(kSchedulers))
        return scheduler->schedule(data, now);
    engine::LogWarning(
        "ScheduleAllNotifications : scheduleType not found : ",
        engine::NameOf(data.LocalNotificationScheduleType));
    return {};
}
