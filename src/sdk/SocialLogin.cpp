/*
 * Logs the player in with a name through the game server. LogIn sends it, Accept checks the reply
 * and hands the prefixed id and the proof to UserDataHelper, which takes over from there. Loading
 * and errors go out as UserDataServerEvent.
 */
#include "sdk/SocialLogin.h"

#include "engine/core/World.h"
#include "events/AccountEvents.h"
#include "framework/TovrelEventManager.h"
#include "net/NetWorkHelper.h"
#include "userdata/UserDataHelper.h"

using engine::Json;

namespace {

constexpr double kTimeLimit = 10;                    // seconds of play
// The same key as in IdentityProvider, so both share the last name entered.
constexpr const char* kLastName = "SocialLoginName"; // in the preferences

void Tell(UserDataServerEvent::ShowUI state) {
    TovrelEventManager::instance().Raise(UserDataServerEvent{state, UserSocialState::Device});
}

void Accept(UserSocialState service, const Json& reply) {
    const Json id = reply.value("Id", Json()), proof = reply.value("Proof", Json());
    // Missing fields become null and fail is_string, so only real texts reach the conversions
    // below.
    if (!id.is_string() || id == "" || !proof.is_string()) {
        Tell(UserDataServerEvent::ShowUI::Error);
        return;
    }
    // Every service but Apple gets the Facebook prefix.
    const auto withPrefix = service == UserSocialState::Apple ? UserIDWithPrefix::GetAppleIDWithPrefix
                                                              : UserIDWithPrefix::GetFBIDWithPrefix;
    UserDataHelper::Instance().UserSocialLogin(service, withPrefix(id), proof);
}

} // namespace

void SocialLogin::LogIn(UserSocialState service, const std::string& name) {
    engine::World::Current().preferences.SetText(kLastName, name);
    UserDataHelper::Instance().StopLogin(); // a guest's, which has not come to its end
    Tell(UserDataServerEvent::ShowUI::Loading);
    // Drops an earlier request, whose late reply could otherwise log in the wrong player.
    _steps.StopAll();
    _steps.Start(NetWorkHelper::UniversalNetCall(
        kTimeLimit,
        "identity/login",
        {{"Service", std::string(engine::NameOf(service))}, {"Name", name}},
        [service](const Json& reply) { Accept(service, reply); },
        [](const Json*) { Tell(UserDataServerEvent::ShowUI::Error); }));
}

// Relies on the name that the last login left in the preferences.
void SocialLogin::LogInAgain() {
    LogIn(
        UserLoginStateHelper::GetCurrentSocialLoginState(),
        engine::World::Current().preferences.Text(kLastName));
}

void SocialLogin::LogOut(bool showTips) {
    // Read before the logout, which may change it: the event must name the service that was left.
    // A guest has nothing to log out of.
    const UserSocialState service = UserLoginStateHelper::GetCurrentSocialLoginState();
    if (service == UserSocialState::Device)
        return;
    UserDataHelper::Instance().UserSocialLogoutCallback();
    TovrelEventManager::instance().Raise(UserLogoutEvent{service, showTips});
}
