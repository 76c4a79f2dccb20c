#pragma once
#include "server/Routes.h"

// How tests and scripts change the server's settings while it runs.
namespace server {

constexpr const char* kControlPath = "/control";

void GetSettings(State& state, const httplib::Request&, httplib::Response& response);
void ChangeSettings(State& state, const httplib::Request& request, httplib::Response& response);

} // namespace server
