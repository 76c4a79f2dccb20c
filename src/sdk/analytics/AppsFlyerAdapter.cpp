#include "sdk/analytics/AppsFlyerAdapter.h"

#include "engine/core/Json.h"
#include "sdk/analytics/ReportQueue.h"

#include <utility>

using engine::Json;

COMPONENT_TYPE(AppsFlyerAdapter)

namespace {

std::string ReadText(const std::string& object, const char* member) {
    const Json data = Json::parse(object, nullptr, /*allow_exceptions=*/false);
    const Json value = data.is_object() ? data.value(member, Json()) : Json();
    return value.is_string() ? value.get<std::string>() : "";
}

} // namespace

void AppsFlyerAdapter::SendEvent(const std::string& eventName) {
    SendEvent(eventName, Json::object());
}

void AppsFlyerAdapter::SendEvent(const std::string& eventName, Json values) {
    ReportQueue::Instance().Add(ReportChannel::Attribution, eventName, std::move(values));
}

void AppsFlyerAdapter::Login() {
    SendEvent("af_login");
}

void AppsFlyerAdapter::Registered() {
    SendEvent("af_complete_registration");
}

void AppsFlyerAdapter::TutorialComplete() {
    SendEvent("af_tutorial_completion");
}

void AppsFlyerAdapter::LevelupAchieved(int level) {
    SendEvent("af_level_achieved_" + std::to_string(level));
}

std::string AppsFlyerAdapter::GetMediaSource() const {
    const std::string source = ReadText(_conversionData, "media_source");
    return source.empty() ? ReadText(_conversionData, "af_message") : source;
}

std::string AppsFlyerAdapter::GetCampaign() const {
    return ReadText(_conversionData, "campaign");
}
