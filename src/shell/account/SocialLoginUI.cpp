#include "shell/account/SocialLoginUI.h"

#include "engine/core/Node.h"
#include "engine/view/Text.h"
#include "engine/widgets/TextInput.h"
#include "events/AccountEvents.h"
#include "framework/TovrelEventManager.h"
#include "sdk/SocialLogin.h"
#include "userdata/UserSocial.h"

COMPONENT_TYPE(
    SocialLoginUI,
    FIELD(LoginObject),
    FIELD(LogoutObject),
    FIELD(NameInput),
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
    SocialLogin::Instance().LogIn(UserSocialState::Facebook, NameInput->Value());
}

void SocialLoginUI::SignInWithApple() {
    SocialLogin::Instance().LogIn(UserSocialState::Apple, NameInput->Value());
}

void SocialLoginUI::LogOut() {
    SocialLogin::Instance().LogOut(/*showTips=*/true);
}

void SocialLoginUI::Refresh() {
    const UserSocialState state = UserLoginStateHelper::GetCurrentSocialLoginState();
    LoginObject->SetActive(state == UserSocialState::Device);
    LogoutObject->SetActive(state != UserSocialState::Device);
    StateText->text = "You are logged in with " + std::string(engine::NameOf(state)) + ".";
}
