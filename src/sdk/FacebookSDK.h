#pragma once
#include "engine/core/Json.h"
#include "engine/core/Step.h"
#include "framework/Callback.h"
#include "framework/SimpleSingleton.h"

#include <map>
#include <string>
#include <vector>

struct Identity;

// What each operation answers with, failures too: FacebookUtility::ResultValid tells them apart.
struct FacebookResult {
    std::string Error{}, RawResult{};
    bool Cancelled = false;
    engine::Json ResultDictionary{};       // the raw result, read
    const Identity* AccessToken = nullptr; // of a login
    std::string RequestID{};               // of a request to friends
    std::vector<std::string> To{};         // who has got it
};
using FacebookCallback = Callback<const FacebookResult&>;

// A request to friends, who find it in their mailbox.
struct FacebookAppRequest {
    std::string Message{};
    std::vector<std::string> To{};      // ids; empty for all friends
    std::vector<std::string> Filters{}; // "app_users", "app_non_users"; empty for both
    std::vector<std::string> ExcludeIds{};
    int MaxRecipients = 0; // 0: no limit
    std::string Data{}, Title{};
};

// Facebook as the game sees it. The development server stands in for the service, and is ready at once.
class FacebookSDK : public SimpleSingleton<FacebookSDK> {
public:
    void Init(const Callback<>& onInitialized);
    bool IsInitialized() const { return _isInitialized; }

    const Identity* CurrentAccessToken() const; // null if nobody is logged in
    void LogIn(std::vector<std::string> permissions, FacebookCallback callback);
    void LogOut();
    void RefreshCurrentAccessToken(FacebookCallback callback); // which may be empty

    // The method is GET, POST or DELETE.
    using Form = std::map<std::string, std::string>;
    void API(const std::string& query, const std::string& method, FacebookCallback callback, Form form = {});
    void AppRequest(const FacebookAppRequest& request, FacebookCallback callback);

    // What the game tells Facebook of its players. The profile is a list with one record.
    void ActivateApp();
    void LogAppEvent(const std::string& name, engine::Json parameters);
    void LogPurchase(float amount, const std::string& currency, engine::Json parameters);
    void SetUserProperties(engine::Json profile);
    void SetDataProcessingOptions(const std::vector<std::string>& options, int country = 0, int state = 0);
    // The address of the link that has brought the player to the game, if it was one.
    void FetchDeferredAppLink(Callback<const std::string&> callback);

    // Opens the post in the player's browser.
    void ShareLink(const std::string& link, const FacebookCallback& callback);

private:
    void Ask(const std::string& route, engine::Json body, FacebookCallback callback);

    bool _isInitialized = false;
    engine::StepHost _requests;
};
