#include "sdk/FacebookHelper.h"

#include "engine/net/WebRequest.h"
#include "events/AccountEvents.h"
#include "framework/TovrelEventManager.h"
#include "net/ServerConfig.h"
#include "sdk/AppleLoginHelper.h"
#include "sdk/FacebookUtility.h"
#include "sdk/IdentityProvider.h"
#include "sdk/analytics/AnalysisManager.h"
#include "userdata/UserBasicData.h"
#include "userdata/UserDataHelper.h"

#include <algorithm>

namespace {

bool HasPermission(const char* name) {
    const Identity* token = FacebookSDK::Instance().CurrentAccessToken();
    return token && std::ranges::find(token->Permissions, name) != token->Permissions.end();
}

void Tell(UserDataServerEvent::ShowUI state) {
    TovrelEventManager::instance().Raise(UserDataServerEvent{state, UserSocialState::Device});
}

} // namespace

void FacebookHelper::InitSDK() {
    AddLoginFBCallback({this, &FacebookHelper::HandleFBLoginResult});
    TovrelEventManager::instance().AddListener(this, &FacebookHelper::OnLogin);
    TovrelEventManager::instance().AddListener(this, &FacebookHelper::OnChoice);
    FacebookUtility::InitSDK([] {
        FacebookSDK::Instance().ActivateApp();
        FacebookSDK::Instance().FetchDeferredAppLink(
            [](const std::string& url) { AnalysisManager::Instance().DeepLink(url); });
        if (UserLoginStateHelper::IsFacebookLoginState())
            FacebookUtility::RefreshCurrentAccessToken();
        else
            FacebookUtility::LogOut(); // the last run has ended before the login led to an account
    });
}

// --- logging in and out

void FacebookHelper::LoginWithFB() {
    FacebookUtility::LogInWithDefaultPermission(
        [this](const FacebookResult& result) { HandleFBLoginResult(result); });
    AnalysisManager::Instance().SendStartLoginFacebook();
}

void FacebookHelper::LoginWithFB(const LoginCallback& callback) {
    AddLoginFBCallback(callback);
    FacebookUtility::LogInWithDefaultPermission([this](const FacebookResult& result) {
        for (const LoginCallback& each : std::vector(_handleFBCallback)) // which may remove themselves
            each(result);
    });
    AnalysisManager::Instance().SendStartLoginFacebook();
}

void FacebookHelper::AddLoginFBCallback(const LoginCallback& callback) {
    RemoveLoginFBCallback(callback);
    _handleFBCallback.push_back(callback);
}

void FacebookHelper::RemoveLoginFBCallback(const LoginCallback& callback) {
    std::erase(_handleFBCallback, callback);
}

void FacebookHelper::LoginPublishWithFB(FacebookCallback callback) {
    FacebookUtility::LogInWithPublishPermissions(
        [callback = std::move(callback)](const FacebookResult& result) {
            Tell(UserDataServerEvent::ShowUI::NoOne); // the account stays as it is
            callback(result);
        });
}

void FacebookHelper::LogoutFB(bool showTips) {
    AnalysisManager::Instance().SendLogoutFacebookCallback();
    FacebookUtility::LogOut();
    if (UserLoginStateHelper::IsFacebookLoginState())
        UserDataHelper::Instance().UserSocialLogoutCallback();
    TovrelEventManager::instance().Raise(UserLogoutEvent{UserSocialState::Facebook, showTips});
}

void FacebookHelper::HandleFBLoginResult(const FacebookResult& result) {
    if (!FacebookUtility::ResultValid(result) || !result.AccessToken) {
        TovrelEventManager::instance().Raise(UserLoginFBFailEvent());
        AnalysisManager::Instance().SendLoginFacebookFailCallback();
        return;
    }
    GetSelfInformation();
    FacebookSDK::Instance().LogAppEvent("LoginFaceBook", engine::Json::object());
    AnalysisManager::Instance().SendLoginFacebookSuccessCallback();
    TovrelEventManager::instance().Raise(UserLoginFBSuccessEvent());
}

void FacebookHelper::GetSelfInformation() {
    Tell(UserDataServerEvent::ShowUI::Loading);
    FacebookUtility::GetBasicSelfInfo(
        [this](const FacebookResult& result) { HandleFBGetSelfInformation(result); });
}

// Without a profile there is no account to go on with.
void FacebookHelper::HandleFBGetSelfInformation(const FacebookResult& result) {
    const auto member = [&result](const char* name) {
        const engine::Json value = result.ResultDictionary.value(name, engine::Json());
        return value.is_string() ? value.get<std::string>() : "";
    };
    if (!FacebookUtility::ResultValid(result) || member("id").empty() || !IsLoggedIn()) {
        Tell(UserDataServerEvent::ShowUI::Error);
        // Who was only asked for more permissions stays.
        if (!UserLoginStateHelper::IsFacebookLoginState())
            LogoutFB(/*showTips=*/false);
        return;
    }
    _socialId = member("id");
    _socialName = member("name");
    _userEmail = member("email");
    if (AppleLoginHelper::Instance().Isloggedin || UserLoginStateHelper::IsAppleLoginState())
        AppleLoginHelper::Instance().LogoutApple(/*showTip=*/true);
    UserDataHelper::Instance().UserSocialLogin(
        UserSocialState::Facebook, UserIDWithPrefix::GetFBIDWithPrefix(_socialId), Token());
}

// Once the login has come to its end: before, the account is another.
void FacebookHelper::BindEmail() {
    SavedAtOnce<std::string>& email = UserBasicData::Instance().FacebookBindEmail;
    if (UserLoginStateHelper::IsFacebookLoginState() &&
        !UserLoginStateHelper::IsLoginWorkflowStatePending() && !_userEmail.empty() && email != _userEmail)
        email = _userEmail;
}

// --- what the game asks

bool FacebookHelper::IsLoggedIn() {
    return FacebookUtility::IsLoggedIn();
}

std::string FacebookHelper::Token() {
    const Identity* token = FacebookSDK::Instance().CurrentAccessToken();
    return token ? token->Proof : "";
}

bool FacebookHelper::HavePublishActions() {
    return HasPermission("manage_pages") && HasPermission("publish_pages");
}

bool FacebookHelper::HaveUserFriends() {
    return HasPermission("user_friends");
}

std::string FacebookHelper::GetPublicPictureURL(const std::string& id) {
    if (id.empty())
        return "";
    return ServerConfig::FacebookGraphUrl() + engine::WebRequest::Escape(id) + "/picture?type=normal";
}

std::string FacebookHelper::GetProfilePictureURLWithID(const std::string& id) {
    return id.empty() ? "" : GetPublicPictureURL(id) + "&access_token=" + Token();
}

// Without what the store keeps.
void FacebookHelper::LogPurchase(const std::string& title, float price) {
    FacebookSDK::Instance().LogPurchase(price * 0.7f, "USD", {{"ItemTitle", title}});
}

void FacebookHelper::LogTutorialComplete() {
    FacebookSDK::Instance().LogAppEvent("fb_mobile_tutorial_completion", {{"fb_description", "First Spin"}});
}

void FacebookHelper::PublishEasyShare(
    const std::string& applink,
    const std::string& description,
    const std::string& title,
    const std::string& photoURL,
    const FacebookCallback& callback) {
    const auto escape = engine::WebRequest::Escape;
    FacebookUtility::ShareApp(
        applink + "title=" + escape(title) + "&desc=" + escape(description) + "&image=" + escape(photoURL),
        callback);
}
