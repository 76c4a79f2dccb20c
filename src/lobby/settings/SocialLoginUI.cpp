#include "lobby/settings/SocialLoginUI.h"

#include "engine/core/Node.h"
#include "engine/view/Text.h"
#include "events/AccountEvents.h"
#include "framework/TovrelEventManager.h"
#include "net/NetWorkHelper.h"
#include "sdk/AppleLoginHelper.h"
#include "sdk/FacebookHelper.h"
#include "ui/windows/CommonTipsController.h"
#include "userdata/UserDataHelper.h"

COMPONENT_TYPE(
    SocialLoginUI,
    FIELD(LoginObject),
    FIELD(LogoutObject),
    FIELD(StateText),
    OPERATION(LoginWithFB),
    OPERATION(SignInWithApple),
    OPERATION(LogOut))

void SocialLoginUI::OnCreate() {
    TovrelEventManager::instance().AddListener(this, &SocialLoginUI::OnUserDataLoad);
    _info.Close = [this](const Callback<bool>& end) { // by the back key
        Hide();
        end(true);
    };
}

void SocialLoginUI::LoginWithFB() {
    FacebookHelper::Instance().LoginWithFB();
}

void SocialLoginUI::SignInWithApple() {
    if (!NetWorkHelper::NetworkCanReach()) {
        CommonTipsController::Instance().ShowTips("No network connection!");
        return;
    }
    AppleLoginHelper::Instance().SignInWithApple();
}

void SocialLoginUI::LogOut() {
    UserDataHelper::Instance().TryLogOutSocialApp(/*showTips=*/true);
}

void SocialLoginUI::Refresh() {
    const UserSocialState state = UserLoginStateHelper::GetCurrentSocialLoginState();
    LoginObject->SetActive(state == UserSocialState::Device);
    LogoutObject->SetActive(state != UserSocialState::Device);
    StateText->text = "You are logged in with " + std::string(engine::NameOf(state)) + ".";
}
