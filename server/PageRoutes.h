#pragma once
#include "server/Routes.h"

namespace server {

// The pages that the game opens in the player's browser.
void GetPage(State& state, const httplib::Request& request, httplib::Response& response);

} // namespace server
