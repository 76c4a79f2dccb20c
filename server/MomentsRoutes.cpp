#include "server/MomentsRoutes.h"

#include "server/GameRequest.h"

namespace server {
namespace {

// Changes what one player has, and answers with the coins that are left.
using PlayerAction = std::function<Error(const Json& body, Json& all, Json& player)>;
void ForPlayer(
    State& state, const httplib::Request& request, httplib::Response& response, const PlayerAction& action) {
    ForAccount(state, request, response, [&](const Json& body, Json&) {
        Record moments(state, "moments");
        for (const char* part : {"Campaigns", "Orders", "Players"})
            moments.all.emplace(part, Json::object()); // all at first: a new member moves the others
        Json& player = moments.all["Players"][body["UDID"].get<std::string>()];
        if (player.is_null())
            player = {{"Coins", 0}, {"Exchanges", Json::object()}};
        const Error error = action(body, moments.all, player);
        if (error == kOk)
            moments.Save();
        Answer(response, error, {{"coin", player["Coins"]}});
    });
}

void Add(Json& number, std::int64_t change) {
    number = number.get<std::int64_t>() + change;
}

} // namespace

void QueryMomentsCoin(State& state, const httplib::Request& request, httplib::Response& response) {
    ForPlayer(state, request, response, [](const Json&, Json&, Json&) { return kOk; });
}

void AddMomentsCoin(State& state, const httplib::Request& request, httplib::Response& response) {
    ForPlayer(state, request, response, [](const Json& body, Json& all, Json& player) {
        Json& orders = all["Orders"];
        const auto order = orders.find(body.at("order").get<std::string>());
        if (order == orders.end() || order->value("UDID", body["UDID"]) != body["UDID"])
            return kInvalidParam;
        if (!order->contains("UDID")) // nobody has used it yet
            Add(player["Coins"], order->at("Coins"));
        (*order)["UDID"] = body["UDID"];
        return kOk;
    });
}

void ExchangeMomentsItem(State& state, const httplib::Request& request, httplib::Response& response) {
    ForPlayer(state, request, response, [](const Json& body, Json& all, Json& player) {
        const std::string campaignId = body.at("campaignId"), email = body.at("email");
        const std::string order = body.value("order", MakeToken());
        if (!player["Exchanges"].contains(order)) {
            Json& campaigns = all["Campaigns"];
            const auto campaign = campaigns.find(campaignId);
            if (campaign == campaigns.end() || campaign->at("RemainingCount") < 1 ||
                campaign->at("RemainingCountInCurrentMonth") < 1)
                return kNoSuchCampaign;
            if (player["Coins"] < campaign->at("Price"))
                return kCoinNotEnough;
            Add(player["Coins"], -campaign->at("Price").get<std::int64_t>());
            Add(campaign->at("RemainingCount"), -1);
            Add(campaign->at("RemainingCountInCurrentMonth"), -1);
            player["Exchanges"][order]["Campaign"] = campaignId;
        }
        player["Exchanges"][order]["Email"] = email; // who asks again may have mended it
        return kOk;
    });
}

void GetRewardInfo(State& state, const httplib::Request& request, httplib::Response& response) {
    WithBody(request, response, [&](const Json& body) {
        const Record moments(state, "moments");
        const Json& campaign = moments.all.at("Campaigns").at(body.at("campaignId").get<std::string>());
        const std::string content = "http://" + request.get_header_value("Host") + "/content/";
        Answer(
            response,
            kOk,
            {{"rewardImageUrl", {{"EnUS", content + campaign.at("Picture").get<std::string>()}}},
             {"remainingRewardCount", campaign.at("RemainingCount")},
             {"remainingRewardCountInCurrentMonth", campaign.at("RemainingCountInCurrentMonth")}});
    });
}

} // namespace server
