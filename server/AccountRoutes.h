#pragma once
#include "server/GameRequest.h"

namespace server {

// Accounts of players. Each has one copy of the player's data, and a token that its devices must show. The
// development server keeps them in accounts.json, where a tester may also write an "Operator" member: data
// for that player, handed out until the device has it.
Json RegisterUid(GameRequest& request);
Json SaveUserData(GameRequest& request, Json& account);
Json ExampleOfSave();
Json FetchUserData(GameRequest& request, Json& account);
Json BindDeviceId(GameRequest& request, Json& account);
Json FetchOperatorData(GameRequest& request, Json& account);

} // namespace server
