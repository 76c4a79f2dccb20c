#pragma once
#include "server/GameRequest.h"

namespace server {

// Coins that players exchange for rewards of outside campaigns. Coins, prices and stock are decided here, not
// on the player's device: they stand in moments.json, where a tester writes the campaigns, and orders that
// bring coins. Every order and every exchange counts once, however often a device asks that got no reply.
Json QueryMomentsCoin(GameRequest& request, Json& account);
Json AddMomentsCoin(GameRequest& request, Json& account);
Json ExchangeMomentsItem(GameRequest& request, Json& account);

// The service of the campaigns: the picture of a reward, and how many are left.
Json GetRewardInfo(GameRequest& request);

} // namespace server
