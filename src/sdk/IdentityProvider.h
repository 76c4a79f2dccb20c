#pragma once
#include "engine/core/Event.h"
#include "engine/core/Step.h"
#include "framework/Callback.h"
#include "framework/SimpleSingleton.h"

#include <map>
#include <optional>
#include <string>
#include <vector>

enum class UserSocialState;

// Who the player is to Facebook or Apple.
struct Identity {
    std::string Id, Name;
    std::string Proof; // the service vouches with it. Nobody but that service and the game server may see it
    std::vector<std::string> Permissions; // that the player has granted
};

struct LoginAnswer { // a login if neither is set
    bool IsCancelled = false;
    std::string Error{};
};

// What the player is asked in the dialog of the service.
struct LoginQuestion {
    UserSocialState Service;
    std::string Name;
    bool IsNameFixed = false; // somebody is logged in already, and asked for more permissions
    std::vector<std::string> Permissions;
};

// Logins with Facebook and Apple. On a desktop the game itself shows the dialog of the service, which then
// vouches for the player. A login lasts until the player logs out, also over restarts.
class IdentityProvider : public SimpleSingleton<IdentityProvider> {
public:
    IdentityProvider();

    // Asks the player, and calls back in any case. A new question cancels the one before. After a login the
    // player sees that the game is logging in, until whoever has asked raises the next UserDataServerEvent.
    void LogIn(
        UserSocialState service, std::vector<std::string> permissions, Callback<const LoginAnswer&> onAnswer);
    void LogOut(UserSocialState service);
    const Identity* Find(UserSocialState service) const; // null if nobody is logged in there

    // Whether the service still vouches for the player, and for what.
    enum class Standing { Valid, Revoked, Unknown }; // Unknown: it doesn't answer
    void Refresh(UserSocialState service, Callback<Standing> onAnswer);

    // For the dialog.
    engine::Event<> onQuestion; // there is another, or none any more
    const LoginQuestion* Question() const { return _question ? &*_question : nullptr; }
    void Answer(const std::string& name, std::vector<std::string> granted);
    void Cancel();

private:
    void Finish(const LoginAnswer& answer);
    void Keep(UserSocialState service, Identity identity);

    std::map<UserSocialState, Identity> _identities;
    std::optional<LoginQuestion> _question;
    Callback<const LoginAnswer&> _onAnswer;
    engine::StepHost _login, _refreshes;
};
