#pragma once
#include "engine/core/Step.h"
#include "framework/SimpleSingleton.h"

#include <string>

enum class UserSocialState;

// Logins with Facebook and Apple. On a desktop the game asks for the player's name itself; the service then
// vouches for the player, and the account on the game server follows. UserDataServerEvent tells how far it
// is.
class SocialLogin : public SimpleSingleton<SocialLogin> {
public:
    void LogIn(UserSocialState service, const std::string& name); // a second login ends the first
    void LogInAgain();          // with the service and the name of the current login
    void LogOut(bool showTips); // the player goes on as a guest

private:
    engine::StepHost _steps;
};
