#pragma once
#include "server/GameRequest.h"

namespace server {

// Stands in for all services that hear what players do. The reports are in reports.jsonl, one a line, and on
// a page for developers.
Json AddReports(GameRequest& request);
Json ExampleOfReport();
void ShowReports(State& state, const httplib::Request& request, httplib::Response& response);

} // namespace server
