#pragma once
#include "framework/Callback.h"

#include <string>
#include <vector>

// Apple's authentication service. It calls back within Update only.
class AppleAuthManager {
public:
    using SuccessCallback = Callback<const std::string& /*userId*/>;
    using ErrorCallback = Callback<const std::string& /*error*/>;

    void LoginWithAppleId(SuccessCallback onSuccess, ErrorCallback onError); // asks for name and e-mail
    void QuickLogin(SuccessCallback onSuccess, ErrorCallback onError);       // without asking the player

    enum class CredentialState { Authorized, Revoked, NotFound };
    void
    GetCredentialState(const std::string& userId, Callback<CredentialState> onSuccess, ErrorCallback onError);

    void Update();

private:
    std::vector<Callback<>> _pending;
};
