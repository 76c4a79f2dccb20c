#include "activities/rules/VersionNotificationActivity.h"

#include "engine/core/Files.h"
#include "userdata/UserDeviceLocalData.h"

bool VersionNotificationActivity::OpenActivity() {
    UserDeviceLocalData& device = UserDeviceLocalData::Instance();
    device.ForceUpdateVersion = ActivityData.ActivityValue;
    device.VersionNotificationBundleName = ActivityData.BundleName;
    device.ForceUpdate = engine::ToLower(ActivityData.Param).find("force") != std::string::npos;
    device.Save();
    return ActivityBase::OpenActivity();
}
