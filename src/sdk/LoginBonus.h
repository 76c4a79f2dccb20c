#pragma once
#include "framework/SimpleSingleton.h"

struct UserChouseUserDataEvent;
struct UserDataServerEvent;

// The first login of an account with Facebook pays, and the first with Apple as much again. It is paid once
// the login has come to its end: before, nobody knows which game the account goes on with. What a killed game
// has left unpaid is paid at the next start.
class LoginBonus : public SimpleSingleton<LoginBonus> {
public:
    void Init(); // when the managers have started

private:
    void OnLogin(const UserDataServerEvent&) { PayWhatIsDue(); }
    void OnChoice(const UserChouseUserDataEvent&) { PayWhatIsDue(); }
    void PayWhatIsDue();
};
