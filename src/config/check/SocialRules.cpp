#include "config/check/CommonRules.h"

namespace content {
namespace {

const Rules kRules = {
    {"Game/GameSetting_FriendSetting", KeysAreThereOnce, "Key"},
    {"Game/GameSetting_MailText", KeysAreThereOnce, "Key"},
    {"System/SystemSetting_ClubConfig", KeysAreThereOnce, "ConfigKey"},
    {"System/SystemSetting_ClubConfig", NumbersRead, "ConfigVal"},
};

} // namespace
} // namespace content
