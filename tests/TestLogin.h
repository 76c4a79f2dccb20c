#pragma once
#include "engine/core/Json.h"
#include "engine/core/World.h"
#include "sdk/AppleLoginHelper.h"
#include "sdk/FacebookHelper.h"
#include "sdk/IdentityProvider.h"
#include "userdata/UserDataHelper.h"
#include "utility/RTPEncrypter.h"

// What a player does with the dialog of Facebook or Apple.
namespace TestLogin {

inline void Answer(const std::string& name) {
    IdentityProvider& provider = IdentityProvider::Instance();
    provider.Answer(name, provider.Question()->Permissions);
}

inline void Ask(UserSocialState service) {
    if (service == UserSocialState::Apple)
        AppleLoginHelper::Instance().SignInWithApple();
    else
        FacebookHelper::Instance().LoginWithFB();
}

inline void LogIn(UserSocialState service, const std::string& name) {
    Ask(service);
    Answer(name);
}

// As if the last run had done it.
inline void Begin(UserSocialState service, const std::vector<std::string>& permissions) {
    const engine::Json identity{
        {"Id", "1001"}, {"Name", "Ann"}, {"Proof", "she is"}, {"Permissions", permissions}};
    engine::World::Current().preferences.SetText(
        "Identity" + std::string(engine::NameOf(service)), RTPEncrypter::EncryptDataString(identity.dump()));
    IdentityProvider::Instance().Destroy();
}

inline void LogOut() {
    UserDataHelper::Instance().TryLogOutSocialApp();
}

} // namespace TestLogin
