#pragma once
#include "config/ConfigTable.h"
#include "tables/CardWeightByBetData.h"
#include "tables/CollectCardData.h"
#include "tables/CollectCardGroupData.h"

// The tables of the older album.

class CollectCardGroupConfig : public ConfigTable<CollectCardGroupConfig, CollectCardGroupData> {
public:
    static constexpr const char* Name = "CollectCardGroup";

    using ConfigTable::Rows;                           // the groups in the album's order
    const CollectCardGroupData* Find(int group) const; // null if there is none
};

class CollectCardConfig : public ConfigTable<CollectCardConfig, CollectCardData> {
public:
    static constexpr const char* Name = "CollectCard";
    static void Check(const std::vector<CollectCardData>& rows, const TellMistake& tell);

    const CollectCardData* Find(int id) const;                            // null if there is none
    std::vector<const CollectCardData*> GetCardsOfGroup(int group) const; // each at its Index
    std::vector<const CollectCardData*> GetCardsByStar(int star) const;
};

// Weights of 0, 1, 2 and so on, from a bet upwards.
struct CollectCardWeights {
    std::vector<int> counts; // of cards that a round brings
    std::vector<int> stars;  // of each
};

class CardWeightByBetConfig : public ConfigTable<CardWeightByBetConfig, CardWeightByBetData> {
public:
    static constexpr const char* Name = "CardWeightByBet";
    static void Check(const std::vector<CardWeightByBetData>& rows, const TellMistake& tell);

    CollectCardWeights GetWeightsByBet(std::uint64_t bet, bool isNewPlayer) const; // none below the first bet
};
