#pragma once
#include "server/GameRequest.h"

namespace server {

// Tournaments: rounds of ten minutes, the last half minute of which is a break. Players with similar bets
// compete for the highest wins, with each other and with rivals of the server's own. tournaments.json has the
// players of the current round, and the prizes not yet taken.
Json GetTournament(GameRequest& request, Json& account);
Json ReportScore(GameRequest& request, Json& account);
Json CheckTournamentReward(GameRequest& request, Json& account);
Json GetTournamentReward(GameRequest& request, Json& account);

} // namespace server
