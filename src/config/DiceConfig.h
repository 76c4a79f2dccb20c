#pragma once
#include "config/ConfigTable.h"
#include "tables/DiceData.h"

// The dice games that players may buy after a big win, each for wins of a range. The ranges grow with the
// player's level. Behind a range without an end they begin anew: with the games for players who want more
// dice than they are offered at first.
class DiceConfig : public ConfigTable<DiceConfig, DiceData> {
public:
    static constexpr const char* Name = "Dice";
    static void Check(const std::vector<DiceData>& rows, const TellMistake& tell);

    // The first game for a win of so many credits and so many times the bet; null if there is none.
    const DiceData* GetDiceDataByOptions(std::uint64_t credits, float radio, int leastDice = 1) const;
    static int GetIAPIdByDifferentUser(const DiceData& data); // the product for this player
};
