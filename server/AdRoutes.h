#pragma once
#include "server/GameRequest.h"

namespace server {

// The service that finds ads: the next one in turn, or none.
Json LoadAd(GameRequest& request);

} // namespace server
