#pragma once
#include "server/Routes.h"

namespace server {

// Tournaments: rounds of ten minutes in which players with similar bets compete for the highest wins. The
// first ten share the pool. tournaments.json has the current round and the rewards not yet taken.
void GetTournament(State& state, const httplib::Request& request, httplib::Response& response);
void ReportScore(State& state, const httplib::Request& request, httplib::Response& response);
void CheckTournamentReward(State& state, const httplib::Request& request, httplib::Response& response);
void GetTournamentReward(State& state, const httplib::Request& request, httplib::Response& response);

} // namespace server
