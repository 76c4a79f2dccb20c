/*
 * Keeps one login for each service, in memory and encrypted in the preferences, and runs the
 * dialog that creates it. LogIn stores the question and the callback and raises onQuestion; the
 * dialog then calls Answer or Cancel. Answer has the game server confirm the name, Keep stores the
 * result, and Finish hands the outcome to the callback. There is one login at a time, while
 * refreshes run in a StepHost of their own, so that Cancel doesn't stop them.
 */
#include "sdk/IdentityProvider.h"

#include "engine/core/Json.h"
#include "engine/core/Log.h"
#include "engine/core/World.h"
#include "events/AccountEvents.h"
#include "framework/TovrelEventManager.h"
#include "net/NetWorkHelper.h"
#include "userdata/UserSocial.h"
#include "utility/RTPEncrypter.h"

using engine::Json;

namespace {

constexpr double kTimeLimit = 10;                    // seconds of play
constexpr const char* kLastName = "SocialLoginName"; // in the preferences, as are the identities

std::string ServiceName(UserSocialState service) {
    return std::string(engine::NameOf(service));
}

// Stored logins are found by this name, so a changed prefix would lose those that players already
// have.
std::string KeyOf(UserSocialState service) {
    return "Identity" + ServiceName(service);
}

// Broken JSON and a missing or mistyped field all end in nullopt, so the player merely counts as
// logged out. The stored text stays until the next Keep or LogOut.
std::optional<Identity> ReadIdentity(const std::string& encrypted) {
    try {
        const Json json = Json::parse(RTPEncrypter::DecryptDataString(encrypted));
        return Identity{json.at("Id"), json.at("Name"), json.at("Proof"), json.at("Permissions")};
    } catch (const std::exception&) {
        engine::LogWarning("a login with Facebook or Apple is damaged, and forgotten");
        return std::nullopt;
    }
}

void Tell(UserDataServerEvent::ShowUI state) {
    TovrelEventManager::instance().Raise(UserDataServerEvent{state, UserSocialState::Device});
}

} // namespace

IdentityProvider::IdentityProvider() {
    for (const UserSocialState service : {UserSocialState::Facebook, UserSocialState::Apple}) {
        const std::string encrypted = engine::World::Current().preferences.Text(KeyOf(service));
        if (encrypted.empty())
            continue;
        if (std::optional<Identity> identity = ReadIdentity(encrypted))
            _identities[service] = std::move(*identity);
    }
}

void IdentityProvider::LogIn(
    UserSocialState service, std::vector<std::string> permissions, Callback<const LoginAnswer&> onAnswer) {
    const Identity* known = Find(service);
    // Only a first login can be refused here; asking for more permissions goes through. A refusal
    // answers at once and leaves an earlier question as it is.
    if (!known && UserLoginStateHelper::RefuseInRound()) {
        onAnswer({.IsCancelled = true});
        return;
    }
    // Must come before the new question and callback are stored, since it clears both and tells
    // the earlier caller that it was cancelled.
    Cancel();
    _question = LoginQuestion{
        service,
        known ? known->Name : engine::World::Current().preferences.Text(kLastName),
        known != nullptr,
        std::move(permissions)};
    _onAnswer = std::move(onAnswer);
    onQuestion.Raise();
}

void IdentityProvider::LogOut(UserSocialState service) {
    _identities.erase(service);
    engine::World::Current().preferences.Remove(KeyOf(service));
}

const Identity* IdentityProvider::Find(UserSocialState service) const {
    const auto identity = _identities.find(service);
    return identity == _identities.end() ? nullptr : &identity->second;
}

void IdentityProvider::Refresh(UserSocialState service, Callback<Standing> onAnswer) {
    const Identity* identity = Find(service);
    if (!identity) {
        onAnswer(Standing::Revoked);
        return;
    }
    // A copy, because the player may log out or log in anew before the reply comes. Comparing it
    // then keeps an old reply from writing its permissions into another login.
    const std::string proof = identity->Proof;
    _refreshes.Start(NetWorkHelper::UniversalNetCall(
        kTimeLimit,
        "identity/refresh",
        {{"Service", ServiceName(service)}, {"Proof", proof}},
        [=, this](const Json& reply) {
            const Identity* current = Find(service);
            try {
                // Read before the comparison, so a malformed reply gives Unknown even if the login
                // has changed meanwhile.
                const auto permissions = reply.at("Permissions").get<std::vector<std::string>>();
                if (current && current->Proof == proof)
                    Keep(service, {current->Id, current->Name, proof, permissions});
            } catch (const Json::exception&) { // of another type, or missing
                onAnswer(Standing::Unknown);
                return;
            }
            onAnswer(Standing::Valid);
        },
        [onAnswer](const Json* reply) {
            // Only invalidUser means that the login was withdrawn. A timeout or another error says
            // nothing about it and gives Unknown.
            const bool isRefused =
                reply && (*reply)["error"] == static_cast<int>(ServerErrorCode::invalidUser);
            onAnswer(isRefused ? Standing::Revoked : Standing::Unknown);
        }));
}

// --- the dialog

void IdentityProvider::Answer(const std::string& name, std::vector<std::string> granted) {
    // There must be an open question. It is taken out before onQuestion is raised, so listeners
    // that call Question() get null and can close the dialog.
    const LoginQuestion question = *std::exchange(_question, std::nullopt);
    onQuestion.Raise();
    Tell(UserDataServerEvent::ShowUI::Loading);
    engine::World::Current().preferences.SetText(kLastName, name);
    const auto fail = [this] {
        Tell(UserDataServerEvent::ShowUI::Error);
        Finish({.Error = "the service does not vouch for this player"});
    };
    _login.Start(NetWorkHelper::UniversalNetCall(
        kTimeLimit,
        "identity/login",
        {{"Service", ServiceName(question.Service)},
         {"Name", name},
         {"Asked", question.Permissions},
         {"Granted", std::move(granted)}},
        [=, this](const Json& reply) {
            Identity identity;
            try {
                identity = {reply.at("Id"), name, reply.at("Proof"), reply.at("Permissions")};
            } catch (const Json::exception&) { // of another type, or missing
            }
            // If a field is missing or mistyped, the exception comes before the assignment and the
            // identity stays empty. So this one check catches a bad reply as well as an empty id.
            if (identity.Id.empty()) {
                fail();
                return;
            }
            // Stored before Finish, so that the callback already gets the new login from Find.
            Keep(question.Service, std::move(identity));
            Finish({});
        },
        [fail](const Json*) { fail(); }));
}

// Covers both stages: a request under way is stopped and its loading display taken back, an open
// question is withdrawn. With neither, it raises nothing.
void IdentityProvider::Cancel() {
    if (!_login.IsIdle()) {
        _login.StopAll();
        Tell(UserDataServerEvent::ShowUI::NoOne);
    }
    if (std::exchange(_question, std::nullopt))
        onQuestion.Raise();
    Finish({.IsCancelled = true});
}

// Takes the callback out before calling it, so it runs at most once and may itself start another
// LogIn without being cancelled by that.
void IdentityProvider::Finish(const LoginAnswer& answer) {
    if (const auto onAnswer = std::exchange(_onAnswer, {}))
        onAnswer(answer);
}

// The field names must match those that ReadIdentity expects, or the login is lost at the next
// start.
void IdentityProvider::Keep(UserSocialState service, Identity identity) {
    const Json json{
        {"Id", identity.Id},
        {"Name", identity.Name},
        {"Proof", identity.Proof},
        {"Permissions", identity.Permissions}};
    engine::World::Current().preferences.SetText(
        KeyOf(service), RTPEncrypter::EncryptDataString(json.dump()));
    _identities[service] = std::move(identity);
}
