#include "lobby/rules/MachineCommentHelper.h"

#include "config/MapSettingConfig.h"
#include "framework/NetworkTimeHelper.h"
#include "userdata/UserDeviceLocalData.h"
#include "utility/TimeUtility.h"

namespace {

int Setting(const std::string& name) {
    return MapSettingConfig::Instance().Read("MachineComment_" + name, 0);
}

// A clock that was ahead may have noted a moment that is still to come. Nobody waits for that.
TimeSpan Since(DateTime time) {
    return abs(NetworkTimeHelper::Instance().GetNowTime() - time);
}

} // namespace

bool MachineCommentHelper::IsInNewNoCommentPeriod() {
    return Since(UserDeviceLocalData::Instance().FirstEnterGameTime) <=
        std::chrono::days(Setting("FirstNoCommentDayPeriod"));
}

bool MachineCommentHelper::IsInMinInterval() {
    return Since(UserDeviceLocalData::Instance().LastMachineCommentTime) <=
        std::chrono::minutes(Setting("MinInterval"));
}

bool MachineCommentHelper::IsInDayInterval() {
    return Since(UserDeviceLocalData::Instance().LastRefuseMachineCommentTime) <=
        std::chrono::days(Setting("DayInterval"));
}

bool MachineCommentHelper::DoesExceedTimesLimitBerDay() {
    UserDeviceLocalData& device = UserDeviceLocalData::Instance();
    if (!TimeUtility::IsSameDay(device.LastMachineCommentTime, NetworkTimeHelper::Instance().GetNowTime()))
        device.MachineCommentTimesToday = 0;
    return device.MachineCommentTimesToday > Setting("TimesTopLimitPerDay");
}
