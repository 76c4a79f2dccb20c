#pragma once
#include "server/Routes.h"

namespace server {

// Accounts of players. Each has one copy of the player's data, and a token that its devices must show. The
// development server keeps them in accounts.json, where a tester may also write an "Operator" member: data
// for that player, handed out until the device has it.
void RegisterUid(State& state, const httplib::Request& request, httplib::Response& response);
void SaveUserData(State& state, const httplib::Request& request, httplib::Response& response);
void FetchUserData(State& state, const httplib::Request& request, httplib::Response& response);
void BindDeviceId(State& state, const httplib::Request& request, httplib::Response& response);
void FetchOperatorData(State& state, const httplib::Request& request, httplib::Response& response);

} // namespace server
