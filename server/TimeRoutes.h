/*
 * Declares the handler that Routes() sets to answer GET /time.
 */
#pragma once
#include "server/Routes.h"

namespace server {

void GetTime(State& state, const httplib::Request&, httplib::Response& response);

} // namespace server
