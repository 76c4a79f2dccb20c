#pragma once
#include "server/GameRequest.h"

namespace server {

// Stands in for Facebook and Apple. It believes whoever types a name, and vouches for them with a proof. Its
// people are in identities.json, where a tester may write "IsRefused": true to somebody.
Json LogInIdentity(GameRequest& request);
// Whether it still vouches for the player, and what it may tell of him by now.
Json RefreshIdentity(GameRequest& request);

// Whom the service, "Facebook" or "Apple", has given that proof; empty if nobody.
std::string FindIdentity(const Json& people, const std::string& service, const std::string& proof);

bool IsIdentity(const std::string& socialId); // and not a device
bool IsProven(const Json& people, const std::string& socialId, const std::string& proof);

} // namespace server
