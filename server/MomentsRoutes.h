#pragma once
#include "server/Routes.h"

namespace server {

// Coins that players exchange for rewards of outside campaigns. Coins, prices and stock are decided here, not
// on the player's device: they stand in moments.json, where a tester writes the campaigns, and orders that
// bring coins. Every order and every exchange counts once, however often a device asks that got no reply.
void QueryMomentsCoin(State& state, const httplib::Request& request, httplib::Response& response);
void AddMomentsCoin(State& state, const httplib::Request& request, httplib::Response& response);
void ExchangeMomentsItem(State& state, const httplib::Request& request, httplib::Response& response);

// The service of the campaigns: the picture of a reward, and how many are left.
void GetRewardInfo(State& state, const httplib::Request& request, httplib::Response& response);

} // namespace server
