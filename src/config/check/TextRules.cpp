/*
 * Demands that keys occur once in both text tables and that Value1 reads as numbers in the first.
 */
#include "config/check/CommonRules.h"

namespace content {
namespace {

const Rules kRules = {
    {"LocalNotification/NewLocalNotification_NotificationMisc", KeysAreThereOnce, "Key"},
    {"LocalNotification/NewLocalNotification_NotificationMisc", NumbersRead, "Value1"},
    {"Localization/Localization_Content", KeysAreThereOnce, "Key"},
};

} // namespace
} // namespace content
