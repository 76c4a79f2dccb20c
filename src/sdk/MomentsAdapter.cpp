/*
 * Asks the game server how many rewards a campaign has left and where its picture is.
 * GetRewardInfo clears these fields, waits for the reply, lets FillMomentsItem set what it can
 * read, and then passes the item on.
 */
#include "sdk/MomentsAdapter.h"

#include "BuildSettings.h"
#include "engine/core/Json.h"
#include "engine/net/WebRequest.h"
#include "net/NetWorkManager.h"
#include "net/ServerConfig.h"

#include <cmath>

using engine::Json;

namespace {

constexpr int kTimeLimit = 20; // seconds
constexpr const char* kLocale = "EnUS";

// A missing or non-numeric count is 0. Others are rounded and then limited before the cast, which
// would be undefined outside the range of int: 2.5 gives 2, 3.5 gives 4, and 1e12 gives
// 2147483647.
int ReadCount(const Json& reply, const char* name) {
    const Json count = reply.value(name, Json());
    if (!count.is_number())
        return 0;
    constexpr double kMost = std::numeric_limits<int>::max();
    return static_cast<int>(std::clamp(std::nearbyint(count.get<double>()), -kMost, kMost)); // half to even
}

void FillMomentsItem(MomentsItem& item, const std::string& text) {
    // Without exceptions, broken JSON gives a discarded value, which is no object, so the item
    // stays cleared.
    const Json reply = Json::parse(text, nullptr, /*allow_exceptions=*/false);
    if (!reply.is_object())
        return;
    const Json urls = reply.value("rewardImageUrl", Json());
    // The order matters: value() throws on anything but an object.
    if (urls.is_object() && urls.value(kLocale, Json()).is_string())
        item.ImageUrl = urls[kLocale];
    item.RemainingCount = ReadCount(reply, "remainingRewardCount");
    item.RemainingCountInCurrentMonth = ReadCount(reply, "remainingRewardCountInCurrentMonth");
}

} // namespace

engine::Step MomentsAdapter::GetRewardInfo(MomentsItem item, Callback<const MomentsItem&> callback) {
    item.ImageUrl.clear();
    item.RemainingCount = item.RemainingCountInCurrentMonth = 0;
    const NetWorkManager::Texts headers{
        {"x-api-key", BuildSettings::kRewardApiKey},
        {"Content-Type", "application/json"},
        {"charset", "UTF-8"}};
    const NetWorkManager::Texts bodies{
        {"appId", BuildSettings::kRewardAppId},
        {"momentId", "GAME_COMPLETE"},
        {"deviceType", "Android"},
        {"campaignId", item.Id},
        {"rewardGroupId", BuildSettings::kRewardGroupId}};
    // The reference stays valid during the wait because item is a by-value parameter and lives in
    // the coroutine's frame.
    const NetWorkManager::Result onReply = [&item](bool isSound, const engine::WebRequest& request) {
        if (isSound)
            FillMomentsItem(item, request.Body());
    };
    co_await NetWorkManager::PostRequest(
        ServerConfig::GameServerUrl("rewards/GetRewardInfo"), onReply, headers, bodies, kTimeLimit);
    callback(item);
}
