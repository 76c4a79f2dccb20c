/*
 * Turns logins, pauses, attribution data and named traces into reports on the Trace channel of
 * ReportQueue. The different calls come together in TryTraceDictionary, which refuses them until
 * Init has set the flag. Nothing here talks to a server; the queue holds the reports until they
 * are taken.
 */
#include "sdk/analytics/PolyAnalysisAdapter.h"

#include "BuildSettings.h"
#include "engine/core/Json.h"
#include "engine/core/World.h"
#include "sdk/analytics/ReportQueue.h"
#include "utility/DeviceUtility.h"

#include <utility>

using engine::Json;

COMPONENT_TYPE(PolyAnalysisAdapter)

void PolyAnalysisAdapter::Init() {
    // Must come before the traces below, which would be refused without it.
    _isInited = true;
    TryTraceDictionary(
        "Init",
        {{"productId", BuildSettings::kTraceProductId}, {"channelId", BuildSettings::kTraceChannelId}});
    // The event tells only of changes, so the first "Active" is sent by hand.
    OnPause(/*isAway=*/false);
    engine::World::Current().input.onPause.Add(this, &PolyAnalysisAdapter::OnPause);
}

std::string PolyAnalysisAdapter::GetUserID() const {
    return _isInited ? DeviceUtility::GetDeviceId() : "";
}

bool PolyAnalysisAdapter::TryTraceKey(const std::string& key) {
    // An empty object and not null, so that the columns of the report are still an object.
    return TryTraceDictionary(key, Json::object());
}

bool PolyAnalysisAdapter::TryTraceString(const std::string& key, const std::string& value) {
    return TryTraceDictionary(key, {{"value", value}});
}

// True means that the report was handed to ReportQueue, not that it was kept: the queue still
// drops it without a server or when it is full.
bool PolyAnalysisAdapter::TryTraceDictionary(const std::string& key, Json fields) {
    if (!_isInited || fields.contains("key"))
        return false;
    ReportQueue::Instance().Add(ReportChannel::Trace, key, std::move(fields));
    return true;
}

void PolyAnalysisAdapter::TryGuestLogin(const std::string& playerId) {
    ReportLogin("GuestLogin", playerId);
}

// Tokens stay on this device.
void PolyAnalysisAdapter::TryFaceBookLogin(const std::string& playerId, const std::string&) {
    ReportLogin("FaceBookLogin", playerId);
}

void PolyAnalysisAdapter::TryAppleLogin(const std::string& playerId, const std::string&) {
    ReportLogin("AppleLogin", playerId);
}

// From now on the service counts how long the player plays.
void PolyAnalysisAdapter::ReportLogin(const std::string& name, const std::string& playerId) {
    TryTraceDictionary(name, {{"playerId", playerId}});
    TryTraceDictionary("DurationReport", {{"playerId", playerId}});
}

void PolyAnalysisAdapter::SetAFID(const std::string& id) {
    TryTraceString("AFID", id);
}

// The data becomes the columns as it is, so data with a member "key" is refused as a whole.
void PolyAnalysisAdapter::OnGetConversionData(Json data) {
    TryTraceDictionary("ConversionData", std::move(data));
}
