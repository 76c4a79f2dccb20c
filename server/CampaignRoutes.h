#pragma once
#include "server/Routes.h"

namespace server {

// From which campaign players come, and what its links bring: that stands in campaigns.json and not in the
// links, so that nobody writes himself a gift.
void TellCampaign(State& state, const httplib::Request& request, httplib::Response& response);
void GetAppLink(State& state, const httplib::Request& request, httplib::Response& response);

// What the player has allowed, as consent.json has it by device.
void TellConsent(State& state, const httplib::Request& request, httplib::Response& response);

} // namespace server
