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

constexpr const char* AppleUserIdKey = "AppleUserId"; // in the preferences

} // namespace

void AppleLoginHelper::InitializeAppleLogin() {
    if (_appleAuthManager)
        return;
    _appleAuthManager.emplace();
    IsSupport = true;
    if (!UserLoginStateHelper::IsAppleLoginState()) { // the last run has ended in the middle of a login
        engine::World::Current().preferences.Remove(AppleUserIdKey);
        IdentityProvider::Instance().LogOut(UserSocialState::Apple);
    }
    TovrelEventManager::instance().AddListener(this, &AppleLoginHelper::LoginSuccessCallback);
    TovrelEventManager::instance().AddListener(this, &AppleLoginHelper::LoginFailCallback);
}

void AppleLoginHelper::Tick() {
    if (_appleAuthManager && !UserBasicData::Instance().IsInRound)
        _appleAuthManager->Update();
}

std::string AppleLoginHelper::GetAppleuserId() {
    return engine::World::Current().preferences.Text(AppleUserIdKey);
}

void AppleLoginHelper::SignInWithApple() {
    if (!_appleAuthManager)
        return;
    AnalysisManager::Instance().SendStartLoginApple("Click Login Apple ID!");
    _appleAuthManager->LoginWithAppleId(
        [this](const std::string& userId) {
            SetupAppleData(userId);
            SetupLoginStateForSignInWithApple(true, "Sign in with Apple Success!", /*logOut=*/false);
            TovrelEventManager::instance().Raise(UserLoginAppleSuccessEvent());
        },
        [this](const std::string& error) {
            SetupLoginStateForSignInWithApple(false, "Sign in with Apple failed!", /*logOut=*/false);
            TovrelEventManager::instance().Raise(UserLoginAppleFailEvent{error});
        });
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
        [this](const std::string& userId) {
            SetupAppleData(userId);
            SetupLoginStateForSignInWithApple(true, "Quick Login Success!", /*logOut=*/false);
            TovrelEventManager::instance().Raise(UserLoginAppleSuccessEvent());
        },
        [this](const std::string& error) {
            SetupLoginStateForSignInWithApple(false, "Quick login Fail!", /*logOut=*/false);
            TovrelEventManager::instance().Raise(UserLoginAppleFailEvent{error});
        });
}

void AppleLoginHelper::LogoutApple(bool showTip) {
    SetupLoginStateForSignInWithApple(false, "Sign out with Apple account!", /*logOut=*/true, showTip);
}

void AppleLoginHelper::SetupAppleData(const std::string& userId) {
    engine::World::Current().preferences.SetText(AppleUserIdKey, userId);
}

void AppleLoginHelper::SetupLoginStateForSignInWithApple(
    bool isLogged, const std::string& reason, bool logOut, bool showTip) {
    Isloggedin = isLogged;
    if (logOut) {
        AnalysisManager::Instance().SendLogoutAppleFailCallback();
        engine::World::Current().preferences.Remove(AppleUserIdKey);
        IdentityProvider::Instance().LogOut(UserSocialState::Apple);
        if (UserLoginStateHelper::IsAppleLoginState())
            UserDataHelper::Instance().UserSocialLogoutCallback();
        TovrelEventManager::instance().Raise(UserLogoutEvent{UserSocialState::Apple, showTip});
    }
    TovrelEventManager::instance().Raise(UserAppleLoginStateChangeEvent{isLogged, reason});
}

void AppleLoginHelper::LoginSuccessCallback(const UserLoginAppleSuccessEvent&) {
    const Identity* identity = IdentityProvider::Instance().Find(UserSocialState::Apple);
    if (!identity)
        return;
    const Identity login = *identity;
    if (FacebookHelper::IsLoggedIn())
        FacebookHelper::Instance().LogoutFB(/*showTips=*/true);
    UserDataHelper::Instance().UserSocialLogin(
        UserSocialState::Apple, UserIDWithPrefix::GetAppleIDWithPrefix(login.Id), login.Proof);
    AnalysisManager::Instance().SendLoginAppleSuccessCallback();
}

void AppleLoginHelper::LoginFailCallback(const UserLoginAppleFailEvent& event) {
    Isloggedin = false;
    engine::World::Current().preferences.Remove(AppleUserIdKey);
    AnalysisManager::Instance().SendLoginAppleFailCallback(event.ErrorCode);
}
