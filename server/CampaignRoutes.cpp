#include "server/CampaignRoutes.h"

#include "server/GameRequest.h"

namespace server {
namespace {

const std::string kLinkStart = "zelvoraslots://link/"; // CAMPAIGN/SET follows

// Of a device; empty if no link has brought the player.
std::string CampaignOf(const Record& campaigns, const std::string& device) {
    return campaigns.all.value("Devices", Json::object()).value(device, "");
}

} // namespace

// A device belongs to the campaign whose link has started its first game.
void TellCampaign(State& state, const httplib::Request& request, httplib::Response& response) {
    WithBody(request, response, [&](const Json& body) {
        const std::string device = body.at("Device"), link = body.at("Link");
        const std::string opened = link.starts_with(kLinkStart) ? link.substr(kLinkStart.size()) : "";
        Record campaigns(state, "campaigns");
        const Json links = campaigns.all.value("Links", Json::object());
        if (!campaigns.all["Devices"].contains(device)) {
            campaigns.all["Devices"][device] = links.contains(opened) ? opened : "";
            campaigns.Save();
        }
        const std::string campaign = CampaignOf(campaigns, device);
        const std::size_t slash = campaign.find('/');
        const Json conversion = campaign.empty()
            ? Json{{"af_status", "Organic"}, {"af_message", "organic install"}}
            : Json{
                  {"af_status", "Non-organic"},
                  {"media_source", "link"},
                  {"campaign", campaign.substr(0, slash)},
                  {"adset", slash == campaign.npos ? "" : campaign.substr(slash + 1)}};
        Answer(
            response,
            kOk,
            {{"Conversion", conversion}, {"LinkParameters", links.value(opened, Json::object())}});
    });
}

void GetAppLink(State& state, const httplib::Request& request, httplib::Response& response) {
    WithBody(request, response, [&](const Json& body) {
        const std::string campaign = CampaignOf(Record(state, "campaigns"), body.at("Device"));
        Answer(response, kOk, {{"Url", campaign.empty() ? "" : kLinkStart + campaign}});
    });
}

void TellConsent(State& state, const httplib::Request& request, httplib::Response& response) {
    WithBody(request, response, [&](const Json& body) {
        const Json unknown{{"privacyPolicy", "CCPA"}, {"authCollectionStatus", 0}, {"authSharingStatus", 0}};
        const Record players(state, "consent");
        Answer(response, kOk, players.all.value(body.at("PlayerId").get<std::string>(), unknown));
    });
}

} // namespace server
