/*
 * Puts events and profile properties into ReportQueue, on the channels Events and Profile. The
 * simpler calls end in TrackEvent with columns or in SetDicProfile, and these two check the flag
 * that Init sets.
 */
#include "sdk/analytics/SensorsAdapter.h"

#include "engine/core/Json.h"
#include "sdk/analytics/ReportQueue.h"

#include <utility>

using engine::Json;

void SensorsAdapter::Init(
    const std::string& channel, const std::string& codename, bool isDebug, const std::string& version) {
    // Set before the properties below, or SetDicProfile would drop them.
    _isInit = true;
    SetDicProfile({{"channel", channel}, {"codename", codename}, {"isdebug", isDebug}});
    SetProfile("version", version);
}

void SensorsAdapter::SetUserId(const std::string& udid) {
    SetProfile("userId", udid);
}

void SensorsAdapter::TrackEvent(const std::string& eventName, Json columns) {
    if (_isInit)
        ReportQueue::Instance().Add(ReportChannel::Events, eventName, std::move(columns));
}

void SensorsAdapter::TrackEvent(const std::string& eventName) {
    TrackEvent(eventName, Json::object());
}

void SensorsAdapter::SetProfile(const std::string& name, const std::string& value) {
    SetDicProfile({{name, value}});
}

// A call carries just the properties that it sets; nothing is collected here between calls.
void SensorsAdapter::SetDicProfile(Json properties) {
    if (_isInit)
        ReportQueue::Instance().Add(ReportChannel::Profile, "SetProfile", std::move(properties));
}

void SensorsAdapter::TrackInstallation() {
    TrackEvent("TrackInstallation");
}
