#pragma once
#include "server/Routes.h"

namespace server {

// Tournaments: rounds of ten minutes, the last half minute of which is a break. Players with similar bets
// compete for the highest wins, with each other and with rivals of the server's own. tournaments.json has the
// players of the current round, and the prizes not yet taken.
void GetTournament(State& state, const httplib::Request& request, httplib::Response& response);
void ReportScore(State& state, const httplib::Request& request, httplib::Response& response);
void CheckTournamentReward(State& state, const httplib::Request& request, httplib::Response& response);
void GetTournamentReward(State& state, const httplib::Request& request, httplib::Response& response);

} // namespace server
