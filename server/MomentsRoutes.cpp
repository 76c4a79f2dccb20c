#include "server/MomentsRoutes.h"

namespace server {
namespace {

// Who asks. Everybody begins with nothing.
Json& PlayerOf(GameRequest& request) {
    Json beginner{{"Coins", 0}, {"Exchanges", Json::object()}};
    const std::string id = request.body.at("UDID");
    return *request.File("moments")["Players"].emplace(id, std::move(beginner)).first;
}

void Add(Json& number, std::int64_t change) {
    number = number.get<std::int64_t>() + change;
}

} // namespace

Json QueryMomentsCoin(GameRequest& request, Json&) {
    return {{"coin", PlayerOf(request)["Coins"]}};
}

Json AddMomentsCoin(GameRequest& request, Json&) {
    Json& player = PlayerOf(request);
    Json& order = request.File("moments").at("Orders").at(request.Text("order"));
    const Json& user = request.body.at("UDID");
    if (order.value("UDID", user) != user)
        return {{"error", kInvalidParam}};
    if (!order.contains("UDID")) // nobody has used it yet
        Add(player["Coins"], order["Coins"]);
    order["UDID"] = user;
    return {{"coin", player["Coins"]}};
}

Json ExchangeMomentsItem(GameRequest& request, Json&) {
    const std::string campaignId = request.body.at("campaignId"), order = request.body.at("order");
    Json& player = PlayerOf(request);
    if (!player["Exchanges"].contains(order)) {
        Json& campaigns = request.File("moments")["Campaigns"];
        if (!campaigns.contains(campaignId))
            return {{"error", kNoSuchCampaign}};
        Json& campaign = campaigns[campaignId];
        if (campaign["RemainingCount"] == 0 || campaign["RemainingCountInCurrentMonth"] == 0)
            return {{"error", kNoSuchCampaign}};
        if (player["Coins"] < campaign["Price"])
            return {{"error", kCoinNotEnough}};
        Add(player["Coins"], -campaign["Price"].get<std::int64_t>());
        Add(campaign["RemainingCount"], -1);
        Add(campaign["RemainingCountInCurrentMonth"], -1);
        player["Exchanges"][order]["Campaign"] = campaignId;
    }
    player["Exchanges"][order]["Email"] = request.body.at("email"); // who asks again may have mended it
    return {{"coin", player["Coins"]}};
}

Json GetRewardInfo(GameRequest& request) {
    const Json& campaign = request.File("moments").at("Campaigns").at(request.Text("campaignId"));
    const std::string picture = campaign["Picture"];
    return {
        {"rewardImageUrl", {{"EnUS", request.state.address + "content/" + picture}}},
        {"remainingRewardCount", campaign["RemainingCount"]},
        {"remainingRewardCountInCurrentMonth", campaign["RemainingCountInCurrentMonth"]}};
}

} // namespace server
