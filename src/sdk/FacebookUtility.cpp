#include "sdk/FacebookUtility.h"

#include "config/LocalizationConfig.h"
#include "framework/LogUtility.h"
#include "sdk/IdentityProvider.h"
#include "utility/EncryptUtility.h"

using engine::Json;

namespace {

constexpr const char* kTitle = "Zelvora Slots";

FacebookSDK& Facebook() {
    return FacebookSDK::Instance();
}

void Post(FacebookAppRequest request, FacebookCallback callback) {
    Facebook().AppRequest(request, std::move(callback));
}

} // namespace

bool FacebookUtility::IsLoggedIn() {
    return Facebook().CurrentAccessToken();
}

void FacebookUtility::InitSDK(const Callback<>& callback) {
    Facebook().Init(callback);
}

void FacebookUtility::LogInWithDefaultPermission(FacebookCallback callback) {
    LogInWithPermission({"public_profile", "email", "user_friends"}, std::move(callback));
}

void FacebookUtility::LogInWithPermission(std::vector<std::string> permissions, FacebookCallback callback) {
    Facebook().LogIn(std::move(permissions), std::move(callback));
}

void FacebookUtility::LogInWithPublishPermissions(FacebookCallback callback) {
    LogInWithPermission({"manage_pages", "publish_pages"}, std::move(callback));
}

void FacebookUtility::LogOut() {
    Facebook().LogOut();
}

void FacebookUtility::RefreshCurrentAccessToken(FacebookCallback callback) {
    Facebook().RefreshCurrentAccessToken(std::move(callback));
}

bool FacebookUtility::FaccbookIdExsits() {
    return Facebook().CurrentAccessToken();
}

std::string FacebookUtility::FacebookId() {
    return Facebook().CurrentAccessToken()->Id;
}

// --- the social graph

void FacebookUtility::GetFacebookInfo(const std::string& query, FacebookCallback callback) {
    Facebook().API(query, "GET", std::move(callback));
}

void FacebookUtility::GetBasicFacebookInfo(const std::string& facebookId, FacebookCallback callback) {
    GetFacebookInfo("/" + facebookId + "/?fields=name,id,picture", std::move(callback));
}

void FacebookUtility::GetBasicSelfInfo(FacebookCallback callback) {
    GetFacebookInfo("/me/?fields=name,id,picture.type(normal),email", std::move(callback));
}

void FacebookUtility::GetBasicSelfPortrait(FacebookCallback callback) {
    GetFacebookInfo("/me/?fields=picture.width(200).height(200)", std::move(callback));
}

void FacebookUtility::GetFriendsList(FacebookCallback callback) {
    GetFacebookInfo("/me?fields=friends", std::move(callback));
}

void FacebookUtility::GetInvitableFriendsInfo(FacebookCallback callback) {
    GetFacebookInfo("me?fields=invitable_friends{name,id,picture}", std::move(callback));
}

void FacebookUtility::GetAppRequests(FacebookCallback callback) {
    GetFacebookInfo("me?fields=apprequests", std::move(callback));
}

void FacebookUtility::DeleteAppRequests(const std::string& requestId, FacebookCallback callback) {
    Facebook().API("/" + requestId, "DELETE", std::move(callback));
}

// --- requests to friends

void FacebookUtility::SendGift(
    const std::vector<std::string>& ids, const std::string& data, FacebookCallback callback) {
    const std::string message = LocalizationConfig::Instance().GetValue("facebookSendGift");
    Post({.Message = message, .To = ids, .Data = data, .Title = kTitle}, std::move(callback));
}

void FacebookUtility::InviteFriends(const std::vector<std::string>& ids, FacebookCallback callback) {
    const std::string message = LocalizationConfig::Instance().GetValue("facebookInviteFriend");
    Post({.Message = message, .To = ids, .Title = kTitle}, std::move(callback));
}

void FacebookUtility::Invite(FacebookCallback callback) {
    const auto onAnswer = [callback = std::move(callback)](const FacebookResult& result) {
        LogUtility::Log(result.RawResult);
        if (callback)
            callback(result);
    };
    Post({.Message = "Come play this great game!"}, onAnswer);
}

void FacebookUtility::ShareInformation(
    const std::string& title, const std::string& content, FacebookCallback callback) {
    Post({.Message = content, .Title = title}, std::move(callback));
}

void FacebookUtility::ShareInformationWithFilters(
    const std::string& title, const std::string& content, FacebookCallback callback, bool appUsers) {
    const char* filter = appUsers ? "app_users" : "app_non_users";
    Post({.Message = content, .Filters = {filter}, .Title = title}, std::move(callback));
}

void FacebookUtility::ShareInformationWithIds(
    const std::vector<std::string>& ids,
    const std::string& title,
    const std::string& content,
    FacebookCallback callback) {
    Post({.Message = content, .To = ids, .Title = title}, std::move(callback));
}

// --- posts

void FacebookUtility::UploadScreenShotAndShare(const std::string& png, FacebookCallback callback) {
    FacebookSDK::Form form{{"image", EncryptUtility::ToBase64(png)}, {"no_story", "false"}};
    Facebook().API("me/photos", "POST", std::move(callback), std::move(form));
}

void FacebookUtility::ShareApp(const std::string& contentURL, const FacebookCallback& callback) {
    Facebook().ShareLink(contentURL, callback);
}

void FacebookUtility::SetUserProfile(const std::string& uniqueId, Json customData) {
    if (!Facebook().IsInitialized())
        return;
    const Json profile{{"user_unique_id", uniqueId}, {"custom_data", std::move(customData)}};
    Facebook().SetUserProperties(Json::array({profile}));
}

bool FacebookUtility::ResultValid(const FacebookResult& result) {
    return result.Error.empty() && !result.RawResult.empty();
}
