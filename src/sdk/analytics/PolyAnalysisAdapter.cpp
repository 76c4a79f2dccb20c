#include "sdk/analytics/PolyAnalysisAdapter.h"

#include "engine/core/Json.h"
#include "sdk/analytics/ReportQueue.h"
#include "utility/DeviceUtility.h"

#include <utility>

using engine::Json;

COMPONENT_TYPE(PolyAnalysisAdapter)

void PolyAnalysisAdapter::Init() {
    _isInited = true;
}

std::string PolyAnalysisAdapter::GetUserID() const {
    return _isInited ? DeviceUtility::GetDeviceId() : "";
}

std::string PolyAnalysisAdapter::GetOpenId() const {
    return GetUserID();
}

bool PolyAnalysisAdapter::TryTraceKey(const std::string& key) {
    return TryTraceDictionary(key, Json::object());
}

bool PolyAnalysisAdapter::TryTraceString(const std::string& key, const std::string& value) {
    return TryTraceDictionary(key, {{"value", value}});
}

bool PolyAnalysisAdapter::TryTraceDictionary(const std::string& key, Json fields) {
    if (!_isInited || fields.contains("key"))
        return false;
    ReportQueue::Instance().Add(ReportChannel::Trace, key, std::move(fields));
    return true;
}

void PolyAnalysisAdapter::TryGuestLogin(const std::string& playerId) {
    TryTraceDictionary("GuestLogin", {{"playerId", playerId}});
}

// Tokens stay on this device.
void PolyAnalysisAdapter::TryFaceBookLogin(const std::string& playerId, const std::string&) {
    TryTraceDictionary("FaceBookLogin", {{"playerId", playerId}});
}

void PolyAnalysisAdapter::TryAppleLogin(const std::string& playerId, const std::string&) {
    TryTraceDictionary("AppleLogin", {{"playerId", playerId}});
}
