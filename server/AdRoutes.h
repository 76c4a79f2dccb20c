#pragma once
#include "server/Routes.h"

namespace server {

// The service that finds ads: the next one in turn, or none.
void LoadAd(State& state, const httplib::Request& request, httplib::Response& response);

} // namespace server
