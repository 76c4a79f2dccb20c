#include "sdk/FacebookSDK.h"

#include "BuildSettings.h"
#include "engine/core/Json.h"
#include "engine/core/World.h"
#include "net/NetWorkHelper.h"
#include "sdk/IdentityProvider.h"
#include "sdk/analytics/ReportQueue.h"
#include "sdk/analytics/ServiceConnection.h"
#include "userdata/UserSocial.h"
#include "utility/DeviceUtility.h"

using engine::Json;

namespace {

constexpr double kTimeLimit = 10; // seconds of play
constexpr const char* kNonsense = "Facebook talks nonsense";

FacebookResult Failure(const std::string& error) {
    return {.Error = error};
}

} // namespace

void FacebookSDK::Init(const Callback<>& onInitialized) {
    _isInitialized = true;
    onInitialized();
}

const Identity* FacebookSDK::CurrentAccessToken() const {
    return IdentityProvider::Instance().Find(UserSocialState::Facebook);
}

void FacebookSDK::LogIn(std::vector<std::string> permissions, FacebookCallback callback) {
    const auto onAnswer = [this, callback = std::move(callback)](const LoginAnswer& answer) {
        FacebookResult result{.Error = answer.Error, .Cancelled = answer.IsCancelled};
        if (!answer.IsCancelled && answer.Error.empty()) {
            result.AccessToken = CurrentAccessToken();
            result.ResultDictionary = {
                {"user_id", result.AccessToken->Id}, {"permissions", result.AccessToken->Permissions}};
            result.RawResult = result.ResultDictionary.dump();
        }
        callback(result);
    };
    IdentityProvider::Instance().LogIn(UserSocialState::Facebook, std::move(permissions), onAnswer);
}

void FacebookSDK::LogOut() {
    IdentityProvider::Instance().LogOut(UserSocialState::Facebook);
}

void FacebookSDK::RefreshCurrentAccessToken(FacebookCallback callback) {
    using Standing = IdentityProvider::Standing;
    const auto onAnswer = [callback = std::move(callback)](Standing standing) {
        if (callback)
            callback(
                standing == Standing::Valid ? FacebookResult{.RawResult = "{}"} : Failure("no fresh token"));
    };
    IdentityProvider::Instance().Refresh(UserSocialState::Facebook, onAnswer);
}

void FacebookSDK::API(
    const std::string& query, const std::string& method, FacebookCallback callback, Form form) {
    Ask("graph", {{"Query", query}, {"Method", method}, {"Form", std::move(form)}}, std::move(callback));
}

void FacebookSDK::AppRequest(const FacebookAppRequest& request, FacebookCallback callback) {
    const auto onAnswer = [callback = std::move(callback)](const FacebookResult& answer) {
        FacebookResult result = answer;
        try {
            if (result.Error.empty()) {
                result.RequestID = result.ResultDictionary.at("request");
                result.To = result.ResultDictionary.at("to").get<std::vector<std::string>>();
            }
        } catch (const Json::exception&) {
            result = Failure(kNonsense);
        }
        callback(result);
    };
    Ask("graph/app_request",
        {{"Message", request.Message},
         {"To", request.To},
         {"Filters", request.Filters},
         {"ExcludeIds", request.ExcludeIds},
         {"MaxRecipients", request.MaxRecipients},
         {"Data", request.Data},
         {"Title", request.Title}},
        onAnswer);
}

void FacebookSDK::ActivateApp() {
    LogAppEvent("ActivateApp", {{"appId", BuildSettings::kFacebookAppId}});
}

void FacebookSDK::LogAppEvent(const std::string& name, Json parameters) {
    ReportQueue::Instance().Add(ReportChannel::Facebook, name, std::move(parameters));
}

void FacebookSDK::LogPurchase(float amount, const std::string& currency, Json parameters) {
    parameters["amount"] = amount;
    parameters["currency"] = currency;
    LogAppEvent("Purchase", std::move(parameters));
}

void FacebookSDK::SetUserProperties(Json profile) {
    LogAppEvent("user_properties", {{"data", std::move(profile)}});
}

void FacebookSDK::SetDataProcessingOptions(const std::vector<std::string>& options, int country, int state) {
    LogAppEvent("SetDataProcessingOptions", {{"options", options}, {"country", country}, {"state", state}});
}

void FacebookSDK::FetchDeferredAppLink(Callback<const std::string&> callback) {
    ServiceConnection::Instance().Ask(
        "graph/app_link",
        {{"Device", DeviceUtility::GetDeviceId()}},
        [callback = std::move(callback)](const Json& answer) {
            const Json url = answer.is_object() ? answer.value("Url", Json()) : Json();
            callback(url.is_string() ? url.get<std::string>() : "");
        });
}

// Nobody hears whether the player has posted it in the end.
void FacebookSDK::ShareLink(const std::string& link, const FacebookCallback& callback) {
    engine::World::Current().application.onOpenPage.Raise(link);
    if (callback)
        callback({.RawResult = "{}"});
}

void FacebookSDK::Ask(const std::string& route, Json body, FacebookCallback callback) {
    const Identity* token = CurrentAccessToken();
    if (!token) {
        callback(Failure("nobody is logged in"));
        return;
    }
    body["Token"] = token->Proof;
    _requests.Start(NetWorkHelper::UniversalNetCall(
        kTimeLimit,
        route,
        std::move(body),
        [callback](const Json& reply) {
            const Json result = reply.value("Result", Json());
            callback(
                result.is_object() ? FacebookResult{.RawResult = result.dump(), .ResultDictionary = result}
                                   : Failure(kNonsense));
        },
        [callback](const Json*) { callback(Failure("Facebook does not answer this")); }));
}
