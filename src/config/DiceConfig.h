#pragma once
#include "config/ConfigTable.h"
#include "tables/DiceData.h"

#include <utility>

// The dice games that players may buy after a big win, each for wins of a range. The ranges grow with the
// player's level.
class DiceConfig : public ConfigTable<DiceConfig, DiceData> {
public:
    static constexpr const char* Name = "Dice";
    static void Check(const std::vector<DiceData>& rows, const TellMistake& tell);

    struct FinalRange {
        std::uint64_t min = 0, max = 0; // both belong to it
    };

    const DiceData* GetDiceDataById(int id) const { return Find(&DiceData::DiceType, id); }
    FinalRange GetRewardRange() const; // that of the smallest wins
    // The game for a win of so many credits and so many times the bet; null if there is none.
    std::pair<const DiceData*, FinalRange> GetDiceRangeByOptions(std::uint64_t credits, float radio) const;
    const DiceData* GetDiceDataByOptions(std::uint64_t credits, float radio) const {
        return GetDiceRangeByOptions(credits, radio).first;
    }

    static int GetIAPIdByDifferentUser(const DiceData& data); // the product for this player

private:
    std::vector<FinalRange> FinalRanges() const; // of each row
};
