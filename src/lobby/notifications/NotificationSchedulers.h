#pragma once
#include "utility/DateTime.h"

#include <vector>

struct NewLocalNotificationData;

// When reminders are due, by the rows of their table.
namespace NotificationSchedulers {

inline constexpr int kMostTimes = 99; // of a row

// In the player's local time, for one who leaves the game now. Empty if the row isn't for him.
std::vector<DateTime> ParseAndSchedule(const NewLocalNotificationData& data, DateTime now);

} // namespace NotificationSchedulers
