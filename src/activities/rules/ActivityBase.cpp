/*
 * Opens an activity and tells listeners, decides whether its window is due today, and builds view
 * paths. Type and bundle name come from ActivityData.
 */
#include "activities/rules/ActivityBase.h"

#include "events/ActivityEvents.h"
#include "framework/NetworkTimeHelper.h"
#include "framework/TovrelEventManager.h"
#include "sdk/analytics/AnalysisManager.h"
#include "userdata/UserDeviceLocalData.h"
#include "utility/TimeUtility.h"

bool ActivityBase::OpenActivity() {
    // Asked before FreshData and kept, so that Tell reports the state from before that call.
    const bool isFirst = IsFirstOpen();
    if (isFirst) {
        AnalysisManager::Instance().ActivitySystem(ActivityData.Type);
        FreshData();
    }
    Tell(/*isOpening=*/true, isFirst);
    return true;
}

bool ActivityBase::ShouldPopActiveWindow() const {
    if (!CanBillBoard())
        return false;
    const std::uint64_t last =
        UserDeviceLocalData::Instance().GetLastActiveWindowPopTimeStamp(ActivityData.Type);
    // A stamp of 0 counts as no pop yet. Nothing here moves the stamp, so asking doesn't use up
    // the day's pop.
    return last == 0 || !TimeUtility::IsSameDay(last, NetworkTimeHelper::Instance().GetNowTimeStamp());
}

std::string ActivityBase::PathOf(const ::ActivityData& data, const std::string& view) {
    return "Activities/" + data.BundleName + "/" + view;
}

void ActivityBase::Tell(bool isOpening, bool isFirst) const {
    // The event carries the address of ActivityData, not a copy.
    TovrelEventManager::instance().Raise(ActivityStateChangeEvent{
        .ActivityType = ActivityData.Type,
        .ActivityData = &ActivityData,
        .IsOpening = isOpening,
        .IsFirstOpen = isFirst});
}
