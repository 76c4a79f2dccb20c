#pragma once
#include "utility/DateTime.h"

#include <nlohmann/json_fwd.hpp>

#include <string>

// What the player has won in a tournament.
struct RewardInfor {
    int Bet = 0, Rank = 0;
    std::uint64_t Coins = 0;
    std::string Id{}; // the server's, while there is something left to collect

    friend bool operator==(const RewardInfor&, const RewardInfor&) = default;
};

struct TournamentLastRewardInfor {
    DateTime LastWirteTime;
    bool Getted = true; // there is nothing left to collect
    RewardInfor RewardInformation;

    friend bool operator==(const TournamentLastRewardInfor&, const TournamentLastRewardInfor&) = default;
    friend void to_json(nlohmann::ordered_json& json, const TournamentLastRewardInfor& last);
    friend void from_json(const nlohmann::ordered_json& json, TournamentLastRewardInfor& last);
};
