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
    try {
        const Json body = ReadBody(request);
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
    } catch (const std::exception&) {
        Answer(response, kInvalidParam);
    }
}

void GetAppLink(State& state, const httplib::Request& request, httplib::Response& response) {
    try {
        const std::string campaign = CampaignOf(Record(state, "campaigns"), ReadBody(request).at("Device"));
        Answer(response, kOk, {{"Url", campaign.empty() ? "" : kLinkStart + campaign}});
    } catch (const std::exception&) {
        Answer(response, kInvalidParam);
    }
}

void TellConsent(State& state, const httplib::Request& request, httplib::Response& response) {
    try {
        const Json unknown{{"privacyPolicy", "CCPA"}, {"authCollectionStatus", 0}, {"authSharingStatus", 0}};
        const Record players(state, "consent");
        Answer(
            response, kOk, players.all.value(ReadBody(request).at("PlayerId").get<std::string>(), unknown));
    } catch (const std::exception&) {
        Answer(response, kInvalidParam);
    }
}

} // namespace server
