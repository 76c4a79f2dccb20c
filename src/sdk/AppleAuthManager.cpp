/*
 * Passes Apple logins and checks to IdentityProvider and delivers the outcomes later. They wait in
 * _pending with their data copied in, and Update calls them in the order they came, so no callback
 * runs before Update does.
 */
#include "sdk/AppleAuthManager.h"

#include "sdk/IdentityProvider.h"
#include "userdata/UserSocial.h"

namespace {

const Identity* Current() {
    return IdentityProvider::Instance().Find(UserSocialState::Apple);
}

} // namespace

void AppleAuthManager::LoginWithAppleId(SuccessCallback onSuccess, ErrorCallback onError) {
    const auto onAnswer = [=, this](const LoginAnswer& answer) {
        // Cancelling goes to onError too, with the text "cancelled" even if the answer carries an
        // error of its own.
        if (answer.IsCancelled || !answer.Error.empty())
            _pending.push_back([=] { onError(answer.IsCancelled ? "cancelled" : answer.Error); });
        else
            _pending.push_back([=, id = Current()->Id] { onSuccess(id); });
    };
    IdentityProvider::Instance().LogIn(UserSocialState::Apple, {"name", "email"}, onAnswer);
}

void AppleAuthManager::QuickLogin(SuccessCallback onSuccess, ErrorCallback onError) {
    if (const Identity* identity = Current())
        _pending.push_back([=, id = identity->Id] { onSuccess(id); });
    else
        _pending.push_back([=] { onError("nobody is logged in on this device"); });
}

void AppleAuthManager::GetCredentialState(
    const std::string& userId, Callback<CredentialState> onSuccess, ErrorCallback onError) {
    const Identity* identity = Current();
    // Another user's ID is answered with NotFound at once, without asking the provider.
    if (!identity || identity->Id != userId) {
        _pending.push_back([=] { onSuccess(CredentialState::NotFound); });
        return;
    }
    using Standing = IdentityProvider::Standing;
    IdentityProvider::Instance().Refresh(UserSocialState::Apple, [=, this](Standing standing) {
        // Unknown goes to onError, so that a check without an answer isn't taken for Revoked.
        if (standing == Standing::Unknown)
            _pending.push_back([=] { onError("Apple does not answer"); });
        else
            _pending.push_back([=] {
                onSuccess(
                    standing == Standing::Valid ? CredentialState::Authorized : CredentialState::Revoked);
            });
    });
}

void AppleAuthManager::Update() {
    // The queue is emptied before the callbacks run, so one of them may start another login
    // without disturbing the loop. What it adds waits for the next Update.
    for (const Callback<>& callback : std::exchange(_pending, {}))
        callback();
}
