/*
 * Queues the player's events for the attribution service and keeps what that service answers about
 * links and the player's origin. Init reports the opening of the game and asks about the link it
 * started with; each link opened later is asked about in the same way. Answers arrive through a
 * callback, which merges the link parameters, raises onLink and stores the first conversion data
 * as text. The media source and campaign are parsed from that text whenever they are asked for.
 */
#include "sdk/analytics/AppsFlyerAdapter.h"

#include "BuildSettings.h"
#include "config/IAPCatalogConfig.h"
#include "engine/core/Json.h"
#include "sdk/analytics/AnalysisDeepLink.h"
#include "sdk/analytics/AnalysisManager.h"
#include "sdk/analytics/PolyAnalysisAdapter.h"
#include "sdk/analytics/ReportQueue.h"
#include "sdk/analytics/ServiceConnection.h"
#include "userdata/IAPData.h"
#include "utility/DeviceUtility.h"
#include "utility/NumberText.h"

#include <utility>

using engine::Json;

COMPONENT_TYPE(AppsFlyerAdapter)

namespace {

// Parsing without exceptions turns empty or broken text into a value that is no object, so the
// result is empty, as it is for a missing member or one that isn't a string.
std::string ReadText(const std::string& object, const char* member) {
    const Json data = Json::parse(object, nullptr, /*allow_exceptions=*/false);
    const Json value = data.is_object() ? data.value(member, Json()) : Json();
    return value.is_string() ? value.get<std::string>() : "";
}

} // namespace

void AppsFlyerAdapter::Init() {
    const std::string& link = AnalysisDeepLink::Instance().Url();
    AnalysisManager::Instance().DeepLink(link);
    SendEvent("af_app_opened");
    PolyAnalysisAdapter::Instance().SetAFID(DeviceUtility::GetDeviceId());
    AnalysisDeepLink::Instance().onOpen.Add(this, &AppsFlyerAdapter::AskAboutLink);
    // The event covers only links opened from now on, so the one already there is asked about by
    // hand.
    AskAboutLink(link);
}

void AppsFlyerAdapter::AskAboutLink(const std::string& link) {
    ServiceConnection::Instance().Ask(
        "attribution",
        {{"Key", BuildSettings::kAttributionKey}, {"Device", DeviceUtility::GetDeviceId()}, {"Link", link}},
        [this](const Json& answer) { OnAnswer(answer); });
}

void AppsFlyerAdapter::OnAnswer(const Json& answer) {
    // Replaces a missing or malformed member with an empty object, so the code below needs no
    // further checks.
    const auto read = [&answer](const char* member) {
        const Json value = answer.is_object() ? answer.value(member, Json()) : Json();
        return value.is_object() ? value : Json::object();
    };
    const Json parameters = read("LinkParameters");
    for (const auto& [key, value] : parameters.items()) {
        if (value.is_string())
            _deepLinkParameters[key] = value;
    }
    // Raised after the merge, so listeners find the new values, and even when the answer brought
    // none.
    onLink.Raise();
    const Json conversion = read("Conversion");
    if (conversion.empty() || !_conversionData.empty()) // it was told with an earlier link
        return;
    // Stored before the two calls below, so the getters already work for whatever those calls set
    // off.
    _conversionData = conversion.dump();
    AnalysisManager::Instance().SendProfile();
    PolyAnalysisAdapter::Instance().OnGetConversionData(conversion);
}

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

void AppsFlyerAdapter::SendPurchase(const std::string& eventName, const IAPCatalogData& item) {
    SendEvent(
        eventName,
        {{"af_content_id", item.ID},
         {"af_content_type", "Credits"},
         {"af_revenue", NumberText::Write(item.Price)},
         {"af_currency", "USD"}});
}

void AppsFlyerAdapter::Purchase(const IAPData& purchase) {
    if (const IAPCatalogData* item = IAPCatalogConfig::Instance().FindIAPItemByID(purchase.LocalItemId))
        SendPurchase("af_revenue", *item);
}

std::string AppsFlyerAdapter::GetDeepLinkValueWithKey(const std::string& key) const {
    const auto value = _deepLinkParameters.find(key);
    return value == _deepLinkParameters.end() ? "" : value->second;
}

// The message is used only when no media source is given.
std::string AppsFlyerAdapter::GetMediaSource() const {
    const std::string source = ReadText(_conversionData, "media_source");
    return source.empty() ? ReadText(_conversionData, "af_message") : source;
}

std::string AppsFlyerAdapter::GetCampaign() const {
    return ReadText(_conversionData, "campaign");
}
