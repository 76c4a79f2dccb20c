#include "sdk/AppleLoginHelper.h"

#include "engine/core/World.h"
#include "events/AccountEvents.h"
#include "framework/TovrelEventManager.h"
#include "sdk/FacebookHelper.h"
#include "sdk/IdentityProvider.h"
#include "sdk/analytics/AnalysisManager.h"
#include "userdata/UserBasicData.h"
#include "userdata/UserDataHelper.h"

namespace {

constexpr const char* kAppleUserIdKey = "AppleUserId"; // in the preferences

} // namespace

void AppleLoginHelper::InitializeAppleLogin() {
    if (_appleAuthManager)
        return;
    _appleAuthManager.emplace();
    IsSupport = true;
    if (!UserLoginStateHelper::IsAppleLoginState()) { // the last run has ended in the middle of a login
        engine::World::Current().preferences.Remove(kAppleUserIdKey);
        IdentityProvider::Instance().LogOut(UserSocialState::Apple);
    }
}

void AppleLoginHelper::Tick() {
    if (_appleAuthManager && !UserBasicData::Instance().IsInRound)
        _appleAuthManager->Update();
}

std::string AppleLoginHelper::GetAppleuserId() {
    return engine::World::Current().preferences.Text(kAppleUserIdKey);
}

void AppleLoginHelper::SignInWithApple() {
    if (!_appleAuthManager)
        return;
    AnalysisManager::Instance().SendStartLoginApple("Click Login Apple ID!");
    _appleAuthManager->LoginWithAppleId(
        [this](const std::string& userId) { LoginSuccessCallback(userId, "Sign in with Apple Success!"); },
        [this](const std::string& error) { LoginFailCallback(error, "Sign in with Apple failed!"); });
}

void AppleLoginHelper::Quicklogin() {
    if (!_appleAuthManager)
        return;
    AnalysisManager::Instance().SendStartLoginApple("Quick Login Apple ID!");
    if (const std::string userId = GetAppleuserId(); !userId.empty())
        CheckCredentialStatusForUserId(userId);
    else
        AttemptQuickLogin();
}

// An Apple that doesn't answer has revoked nothing.
void AppleLoginHelper::CheckCredentialStatusForUserId(const std::string& userId) {
    using State = AppleAuthManager::CredentialState;
    _appleAuthManager->GetCredentialState(
        userId,
        [this](State state) {
            if (state == State::Authorized)
                SetupLoginStateForSignInWithApple(
                    true, "Use logged in Apple account success!", /*logOut=*/false);
            else
                SetupLoginStateForSignInWithApple(
                    false, "Apple account was revoked, or not found!", /*logOut=*/true);
        },
        [this](const std::string&) {
            SetupLoginStateForSignInWithApple(
                false, "Error while trying to get credential state!", /*logOut=*/false);
        });
}

void AppleLoginHelper::AttemptQuickLogin() {
    _appleAuthManager->QuickLogin(
        [this](const std::string& userId) { LoginSuccessCallback(userId, "Quick Login Success!"); },
        [this](const std::string& error) { LoginFailCallback(error, "Quick login Fail!"); });
}

void AppleLoginHelper::LogoutApple(bool showTip) {
    SetupLoginStateForSignInWithApple(false, "Sign out with Apple account!", /*logOut=*/true, showTip);
}

void AppleLoginHelper::SetupLoginStateForSignInWithApple(
    bool isLogged, const std::string& reason, bool logOut, bool showTip) {
    Isloggedin = isLogged;
    if (logOut) {
        AnalysisManager::Instance().SendLogoutAppleFailCallback();
        engine::World::Current().preferences.Remove(kAppleUserIdKey);
        IdentityProvider::Instance().LogOut(UserSocialState::Apple);
        if (UserLoginStateHelper::IsAppleLoginState())
            UserDataHelper::Instance().UserSocialLogoutCallback();
        TovrelEventManager::instance().Raise(UserLogoutEvent{UserSocialState::Apple, showTip});
    }
    TovrelEventManager::instance().Raise(UserAppleLoginStateChangeEvent{isLogged, reason});
}

void AppleLoginHelper::LoginSuccessCallback(const std::string& userId, const std::string& reason) {
    engine::World::Current().preferences.SetText(kAppleUserIdKey, userId);
    SetupLoginStateForSignInWithApple(true, reason, /*logOut=*/false);
    if (const Identity* identity = IdentityProvider::Instance().Find(UserSocialState::Apple)) {
        const std::string proof = identity->Proof;
        if (FacebookHelper::IsLoggedIn())
            FacebookHelper::Instance().LogoutFB(/*showTips=*/true);
        UserDataHelper::Instance().UserSocialLogin(
            UserSocialState::Apple, UserIDWithPrefix::GetAppleIDWithPrefix(userId), proof);
        AnalysisManager::Instance().SendLoginAppleSuccessCallback();
    }
    TovrelEventManager::instance().Raise(UserLoginAppleSuccessEvent());
}

void AppleLoginHelper::LoginFailCallback(const std::string& error, const std::string& reason) {
    SetupLoginStateForSignInWithApple(false, reason, /*logOut=*/false);
    engine::World::Current().preferences.Remove(kAppleUserIdKey);
    AnalysisManager::Instance().SendLoginAppleFailCallback(error);
    TovrelEventManager::instance().Raise(UserLoginAppleFailEvent{error});
}
