#include "userdata/TournamentLastRewardInfor.h"

#include "userdata/SavedValues.h"

void to_json(engine::Json& json, const TournamentLastRewardInfor& last) {
    const RewardInfor& reward = last.RewardInformation;
    json = {
        {"LastWirteTime", last.LastWirteTime},
        {"Getted", last.Getted},
        {"Bet", reward.Bet},
        {"Rank", reward.Rank},
        {"Coins", reward.Coins}};
}

void from_json(const engine::Json& json, TournamentLastRewardInfor& last) {
    last = {json.at("LastWirteTime"), json.at("Getted"), {json.at("Bet"), json.at("Rank"), json.at("Coins")}};
}
