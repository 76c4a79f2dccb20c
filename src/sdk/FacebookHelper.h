#pragma once
#include "engine/core/Event.h"
#include "sdk/FacebookSDK.h"

struct UserChouseUserDataEvent;
struct UserDataServerEvent;

// The player's login with Facebook, and what the game tells there. The account on the game server follows the
// login; UserDataServerEvent tells how far it is.
class FacebookHelper : public SimpleSingleton<FacebookHelper> {
public:
    using LoginCallback = engine::Delegate<const FacebookResult&>;

    void InitSDK(); // when the game starts
    static bool IsInitialized() { return FacebookSDK::Instance().IsInitialized(); }

    void LoginWithFB();
    void LoginWithFB(const LoginCallback& callback); // all that were added and not removed hear the result
    void AddLoginFBCallback(const LoginCallback& callback);
    void RemoveLoginFBCallback(const LoginCallback& callback);
    void LoginPublishWithFB(FacebookCallback callback); // asks for more: to post for the player
    void LogoutFB(bool showTips);                       // the player goes on as a guest

    static bool IsLoggedIn();
    static std::string Token(); // these are empty or false if nobody is logged in
    static bool HavePublishActions();
    static bool HaveUserFriends();
    const std::string& SocialId() const { return _socialId; } // of the last login in this run
    const std::string& UserName() const { return _socialName; }

    static std::string GetPublicPictureURL(const std::string& id); // of anybody; empty for an empty id
    // The same for this device only: the address has the token in it.
    static std::string GetProfilePictureURLWithID(const std::string& id);

    static void LogPurchase(const std::string& title, float price); // in dollars
    static void LogTutorialComplete();                              // the first spin

    // The applink is the page of the post, up to its "?".
    static void PublishEasyShare(
        const std::string& applink,
        const std::string& description,
        const std::string& title,
        const std::string& photoURL,
        const FacebookCallback& callback);

private:
    void HandleFBLoginResult(const FacebookResult& result);
    void GetSelfInformation();
    void HandleFBGetSelfInformation(const FacebookResult& result);
    void OnLogin(const UserDataServerEvent&) { BindEmail(); }
    void OnChoice(const UserChouseUserDataEvent&) { BindEmail(); }
    void BindEmail();

    std::vector<LoginCallback> _handleFBCallback;
    std::string _socialName, _socialId, _userEmail;
};
