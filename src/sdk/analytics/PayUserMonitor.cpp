/*
 * Starts an endless step that tells AnalysisManager, once per interval, which pay group the player
 * is in and whether his last spin was today. The first report waits for a number of minutes taken
 * from the clock.
 */
#include "sdk/analytics/PayUserMonitor.h"

#include "config/GroupConfig.h"
#include "config/MapSettingConfig.h"
#include "engine/core/World.h"
#include "sdk/analytics/AnalysisManager.h"
#include "userdata/UserBasicData.h"
#include "utility/TimeUtility.h"

using namespace engine;

COMPONENT_TYPE(PayUserMonitor)

namespace {

constexpr float kDefaultIntervalTime = 600; // seconds

std::int64_t DeviceTime() { // seconds since 1970
    return World::Current().clock.Utc() / 1000;
}

} // namespace

void PayUserMonitor::Init() {
    Start(SendSpinState());
}

// At 1,000,000 seconds the first wait is 16,666 % 10 = 6 minutes, so 360 seconds; it ranges from 0
// to 540.
Step PayUserMonitor::SendSpinState() {
    // Players who begin together don't report together.
    co_await Seconds(static_cast<double>(DeviceTime() / 60 % 10 * 60));
    // Read once, before the loop: a later change of the setting doesn't reach a running step.
    const float interval =
        MapSettingConfig::Instance().Read("PayUserSpinMonitorIntervalTime", kDefaultIntervalTime);
    for (;;) {
        const DateTime today = TimeUtility::ConvertTimeStampToDate(static_cast<std::uint64_t>(DeviceTime()));
        AnalysisManager::Instance().PayUserDailySpin(
            GroupConfig::Instance().GetPayUserGroupId(),
            TimeUtility::IsSameDay(UserBasicData::Instance().LastSpinDate, today));
        co_await Seconds(std::max(interval, 1.0f)); // or it would report in every frame
    }
}
