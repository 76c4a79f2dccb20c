#pragma once
#include "server/Routes.h"

namespace server {

// Stands in for Facebook and Apple. It believes whoever types a name, and vouches for them with a proof. Its
// people are in identities.json, where a tester may write "IsRefused": true to somebody.
void LogInIdentity(State& state, const httplib::Request& request, httplib::Response& response);
// Whether it still vouches for the player, and what it may tell of him by now.
void RefreshIdentity(State& state, const httplib::Request& request, httplib::Response& response);

// Whom the service, "Facebook" or "Apple", has given that proof; empty if nobody.
std::string FindIdentity(const Json& people, const std::string& service, const std::string& proof);

bool IsIdentity(const std::string& socialId); // and not a device
bool IsProven(const State& state, const std::string& socialId, const std::string& proof);

} // namespace server
