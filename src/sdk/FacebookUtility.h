#pragma once
#include "sdk/FacebookSDK.h"

#include <string>
#include <vector>

// All that the game asks of Facebook: which permissions, fields and texts each use needs. Each operation
// hands Facebook's answer to its callback as it comes.
namespace FacebookUtility {

bool IsLoggedIn();
void InitSDK(const Callback<>& callback);
void LogInWithDefaultPermission(FacebookCallback callback);
void LogInWithPermission(std::vector<std::string> permissions, FacebookCallback callback);
void LogInWithPublishPermissions(FacebookCallback callback);
void LogOut();
void RefreshCurrentAccessToken(FacebookCallback callback = {});
bool FaccbookIdExsits();  // called by nobody
std::string FacebookId(); // of who is logged in; somebody must be; called by nobody

// Questions to the social graph.
void GetFacebookInfo(const std::string& query, FacebookCallback callback);
void GetBasicFacebookInfo(const std::string& facebookId, FacebookCallback callback); // called by nobody
void GetBasicSelfInfo(FacebookCallback callback);
void GetBasicSelfPortrait(FacebookCallback callback); // called by nobody
void GetFriendsList(FacebookCallback callback);
void GetInvitableFriendsInfo(FacebookCallback callback); // called by nobody
void GetAppRequests(FacebookCallback callback);          // from friends, who have sent gifts with them
void DeleteAppRequests(const std::string& requestId, FacebookCallback callback);

// Requests to friends.
void SendGift(const std::vector<std::string>& ids, const std::string& data, FacebookCallback callback);
void InviteFriends(const std::vector<std::string>& ids, FacebookCallback callback); // called by nobody
void Invite(FacebookCallback callback = {});                                        // everybody

// Called by nobody.
void ShareInformation(const std::string& title, const std::string& content, FacebookCallback callback);
void ShareInformationWithFilters(
    const std::string& title, const std::string& content, FacebookCallback callback, bool appUsers);
void ShareInformationWithIds(
    const std::vector<std::string>& ids,
    const std::string& title,
    const std::string& content,
    FacebookCallback callback);

// Posts.
void UploadScreenShotAndShare(const std::string& png, FacebookCallback callback);
void ShareApp(const std::string& contentURL, const FacebookCallback& callback); // its page tells the rest

// What the game knows of the player, as names and values. Before Facebook is ready nothing happens.
void SetUserProfile(const std::string& uniqueId, engine::Json customData);

bool ResultValid(const FacebookResult& result);

} // namespace FacebookUtility
