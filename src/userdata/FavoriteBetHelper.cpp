/*
 * Counts rounds by bet index in a list of pairs in the user's record and picks the index with the
 * highest count.
 */
#include "userdata/FavoriteBetHelper.h"

#include "userdata/UserBasicData.h"

#include <algorithm>

using BetCount = std::pair<int, int>;

void FavoriteBetHelper::AddBetCount(int betId) {
    UserBasicData& user = UserBasicData::Instance();
    user.LastBetId = betId;
    auto& counts = *user.FavoriteBetDict;
    const auto found = std::ranges::find(counts, betId, &BetCount::first);
    if (found == counts.end())
        counts.emplace_back(betId, 1);
    else
        ++found->second;
    user.Save();
}

int FavoriteBetHelper::GetFavoriteBetId() {
    const UserBasicData& user = UserBasicData::Instance();
    const std::vector<BetCount>& counts = user.FavoriteBetDict;
    // True ranks above false: if bets 2 and 5 have 3 rounds each and 5 was the last, 2 wins.
    const auto rank = [&](const BetCount& bet) { return std::pair(bet.second, bet.first != user.LastBetId); };
    const auto favourite = std::ranges::max_element(counts, {}, rank);
    // Before any round is counted, the last bet stands in.
    return favourite == counts.end() ? user.LastBetId.Get() : favourite->first;
}
