/*
 * Sends mailbox and tournament requests to the game server. Each NetCall picks the route for its
 * function, and FeatureCall adds who is asking before it hands over to
 * NetWorkHelper::UniversalNetCall. Mail goes out as plain JSON, tournament requests compressed.
 */
#include "net/FeatureRequests.h"

#include "engine/core/Json.h"
#include "framework/PlatformManager.h"
#include "userdata/UserBasicData.h"
#include "utility/BuildUtility.h"
#include "utility/NumberText.h"

using engine::Json;

namespace {

constexpr double kTimeLimit = 10; // seconds of play

// By their functions.
constexpr const char* kMailRoutes[] = {
    "bonus/get", "mail/get", "mail/remove", "test/mail/add", "notice/get", "bonus/remove"};
// Indexed by the enum's value, like the mail routes, so the order here must follow the enum:
// GetReward is 2 and takes "rank/get_reward".
constexpr const char* kTournamentRoutes[] = {
    "rank/get_info", "rank/report", "rank/get_reward", "rank/check_reward"};

engine::Step FeatureCall(
    std::string route,
    Json sendDic,
    Callback<const Json&> resultAction,
    Callback<const Json*> errorAction,
    bool compress) {
    // Here "error" is a text, while UniversalNetCall passes on only replies in which it is a
    // number. An errorAction must check the type before it reads the member. The reply lives only
    // for the duration of the call.
    if (!NetWorkHelper::NetworkCanReach()) {
        const Json reply{{"error", "network NotReachable"}};
        errorAction(&reply);
        co_return;
    }
    const UserBasicData& user = UserBasicData::Instance();
    // These replace members of the same names in the caller's data. An empty UDID is caught in
    // UniversalNetCall, which then sends nothing.
    sendDic["ProjectName"] = BuildUtility::GetProjectName();
    sendDic["UDID"] = user.UDID.Get();
    sendDic["Token"] = user.ServerToken();
    co_await NetWorkHelper::UniversalNetCall(kTimeLimit, route, sendDic, resultAction, errorAction, compress);
}

} // namespace

engine::Step MailNetWorkHelper::NetCall(
    MailServerFunction function,
    Json sendDic,
    Callback<const Json&> resultAction,
    Callback<const Json*> errorAction) {
    using enum MailServerFunction;
    if (function == GetBillBoard || function == GetReward || function == DeleteReward)
        sendDic["Version"] = BuildUtility::GetBundleVersion();
    if (function == GetBillBoard) {
        // A stored id that can't be read as a number is sent as 0.
        sendDic["RecvID"] = NumberText::Read<int>(UserBasicData::Instance().LastNoticeID.Get()).value_or(0);
        sendDic["Lang"] = "en";
        sendDic["IsDebug"] = 0;
        sendDic["Channel"] = PlatformManager::GetServerChannelString();
    }
    // No coroutine itself: everything is moved into FeatureCall, whose frame keeps it until the
    // reply.
    return FeatureCall(
        kMailRoutes[static_cast<int>(function)],
        std::move(sendDic),
        std::move(resultAction),
        std::move(errorAction),
        /*compress=*/false);
}

engine::Step TournamentNetworkHelper::NetCall(
    TournamentServerFunction function,
    Json sendDic,
    Callback<const Json&> resultAction,
    Callback<const Json*> errorAction) {
    return FeatureCall(
        kTournamentRoutes[static_cast<int>(function)],
        std::move(sendDic),
        std::move(resultAction),
        std::move(errorAction),
        /*compress=*/true);
}
