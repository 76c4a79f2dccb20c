/*
 * Looks up cards, groups and draw weights in the rows of three tables, and checks the rows of two
 * of them. The lookup by bet relies on its check, since a binary search needs rising bets. Cards
 * are handed out as pointers into the rows, not as copies.
 */
#include "cards/rules/CollectCardConfig.h"

#include "utility/StringParsing.h"

#include <map>

namespace {

// The column is a pointer to a member, so one loop serves groups and stars. Cards keep the table's
// order, and the list is empty if none match.
std::vector<const CollectCardData*>
Select(const std::vector<CollectCardData>& cards, int CollectCardData::*column, int value) {
    std::vector<const CollectCardData*> selected;
    for (const CollectCardData& card : cards) {
        if (card.*column == value)
            selected.push_back(&card);
    }
    return selected;
}

} // namespace

const CollectCardGroupData* CollectCardGroupConfig::Find(int group) const {
    return ConfigTable::Find(&CollectCardGroupData::Group, group);
}

// What the player has is saved by Index, and the album's views look for a card's neighbours with it.
void CollectCardConfig::Check(const std::vector<CollectCardData>& rows, const TellMistake& tell) {
    // Each group has its own count, so groups may be mixed: rows of groups 1, 2, 1 need Index 0,
    // 0, 1.
    std::map<int, int> counts; // by group
    for (std::size_t row = 0; row < rows.size(); ++row) {
        const int place = counts[rows[row].Group]++;
        if (rows[row].Index != place)
            tell(row, "Index", "must be " + std::to_string(place) + ", the card's place in its group");
    }
}

const CollectCardData* CollectCardConfig::Find(int id) const {
    return ConfigTable::Find(&CollectCardData::Id, id);
}

std::vector<const CollectCardData*> CollectCardConfig::GetCardsOfGroup(int group) const {
    return Select(Rows(), &CollectCardData::Group, group);
}

std::vector<const CollectCardData*> CollectCardConfig::GetCardsByStar(int star) const {
    return Select(Rows(), &CollectCardData::Star, star);
}

void CardWeightByBetConfig::Check(const std::vector<CardWeightByBetData>& rows, const TellMistake& tell) {
    for (std::size_t row = 1; row < rows.size(); ++row) {
        if (rows[row].Bet <= rows[row - 1].Bet)
            tell(row, "Bet", "must be above the one before");
    }
}

CollectCardWeights CardWeightByBetConfig::GetWeightsByBet(std::uint64_t bet, bool isNewPlayer) const {
    // Finds the first row above the bet, then steps back one. With rows for 100 and 500, a bet of
    // 499 uses the row of 100 and a bet of 500 its own.
    const auto above =
        std::ranges::upper_bound(Rows(), static_cast<std::int64_t>(bet), {}, &CardWeightByBetData::Bet);
    if (above == Rows().begin())
        return {};
    const CardWeightByBetData& row = *(above - 1);
    using StringUtility::ParseToArray;
    return {
        ParseToArray<int>(isNewPlayer ? row.NewPlayerCountWeight : row.CountWeight),
        ParseToArray<int>(isNewPlayer ? row.NewPlayerCollectWeight : row.CollectWeight)};
}
