#pragma once
#include "server/GameRequest.h"

namespace server {

// From which campaign players come, and what its links bring: that stands in campaigns.json and not in the
// links, so that nobody writes himself a gift.
Json TellCampaign(GameRequest& request);
Json GetAppLink(GameRequest& request);

// What the player has allowed, as consent.json has it by device.
Json TellConsent(GameRequest& request);

} // namespace server
