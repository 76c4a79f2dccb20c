/*
 * Remembers for each device which campaign link came first, and answers later questions about the
 * device from that. What a link stands for is looked up in the campaigns file, so a link that
 * isn't listed there counts as none.
 */
#include "server/CampaignRoutes.h"

namespace server {
namespace {

const std::string kLinkStart = "zelvoraslots://link/"; // CAMPAIGN/SET follows

} // namespace

// A device belongs to the campaign whose link has started its first game.
Json TellCampaign(GameRequest& request) {
    const std::string device = request.body.at("Device"), link = request.body.at("Link");
    const std::string opened = link.starts_with(kLinkStart) ? link.substr(kLinkStart.size()) : "";
    Json& campaigns = request.File("campaigns");
    const Json links = campaigns.value("Links", Json::object());
    // emplace leaves an existing entry alone, so a second link can't move a device to another
    // campaign. A first call without a listed link stores "", and the device stays organic.
    const std::string campaign =
        *campaigns["Devices"].emplace(device, links.contains(opened) ? opened : "").first;
    const std::size_t slash = campaign.find('/');
    // "spring/blue" gives the campaign "spring" and the adset "blue"; without a slash the whole
    // text is the campaign.
    const Json conversion = campaign.empty()
        ? Json{{"af_status", "Organic"}, {"af_message", "organic install"}}
        : Json{
              {"af_status", "Non-organic"},
              {"media_source", "link"},
              {"campaign", campaign.substr(0, slash)},
              {"adset", slash == campaign.npos ? "" : campaign.substr(slash + 1)}};
    // These belong to the link opened now, not to the remembered one.
    return {{"Conversion", conversion}, {"LinkParameters", links.value(opened, Json::object())}};
}

Json GetAppLink(GameRequest& request) {
    const Json devices = request.File("campaigns").value("Devices", Json::object());
    const std::string campaign = devices.value(request.Text("Device"), "");
    return {{"Url", campaign.empty() ? "" : kLinkStart + campaign}};
}

Json TellConsent(GameRequest& request) {
    const Json unknown{{"privacyPolicy", "CCPA"}, {"authCollectionStatus", 0}, {"authSharingStatus", 0}};
    return request.File("consent").value(request.Text("PlayerId"), unknown);
}

} // namespace server
