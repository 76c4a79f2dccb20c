#pragma once
#include "social/rules/TournamentHelperNew.h"

namespace server {

// A round of the bet's section with all who play in it, the best first, and with their ranks and prizes:
// these players, and rivals for the rest of the field. Rivals win evenly, until the round ends with progress
// 1. Their pictures are those of the people below the given address.
TournamentInformation MakeTournamentField(
    std::int64_t round,
    std::uint64_t bet,
    double progress,
    std::vector<TournamentUserInfor> players,
    const std::string& pictures = "");

} // namespace server
