#pragma once
#include "server/Routes.h"

namespace server {

// Stands in for Facebook and Apple. It believes whoever types a name, and vouches for them with a proof. Its
// people are in identities.json, where a tester may write "IsRefused": true to somebody.
void LogInIdentity(State& state, const httplib::Request& request, httplib::Response& response);

bool IsIdentity(const std::string& socialId); // and not a device
bool IsProven(const State& state, const std::string& socialId, const std::string& proof);

} // namespace server
