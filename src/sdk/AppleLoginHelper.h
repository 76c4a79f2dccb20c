#pragma once
#include "framework/SimpleSingleton.h"
#include "sdk/AppleAuthManager.h"

#include <optional>
#include <string>

// The player's login with Apple. The account on the game server follows it; UserDataServerEvent tells how far
// it is.
class AppleLoginHelper : public SimpleSingleton<AppleLoginHelper> {
public:
    bool IsSupport = false;  // Apple logins are offered here
    bool Isloggedin = false; // Apple has said so in this run

    void InitializeAppleLogin(); // when the game starts; before, nothing else has an effect
    void SignInWithApple();
    void Quicklogin(); // for players who go on with an account of Apple
    void LogoutApple(bool showTip);
    void Tick(); // in each frame: Apple answers then, but never in the middle of a round

    static std::string GetAppleuserId(); // empty if nobody has logged in

private:
    void SetupLoginStateForSignInWithApple(
        bool isLogged, const std::string& reason, bool logOut, bool showTip = false);
    void CheckCredentialStatusForUserId(const std::string& userId);
    void AttemptQuickLogin();
    void LoginSuccessCallback(const std::string& userId, const std::string& reason);
    void LoginFailCallback(const std::string& error, const std::string& reason);

    std::optional<AppleAuthManager> _appleAuthManager;
};
