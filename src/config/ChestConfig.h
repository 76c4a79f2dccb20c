/*
 * Finds the row for an amount paid and hands out its fields. Each getter repeats the search, so
 * the same money gives values of the same row as long as the table isn't reloaded in between.
 */
#pragma once
#include "config/Bands.h"
#include "tables/ChestData.h"

// What is in a player's chests, by how much the player has paid.
class ChestConfig : public ConfigTable<ChestConfig, ChestData> {
public:
    static constexpr const char* Name = "Chest";
    static void Check(const std::vector<ChestData>& rows, const TellMistake& tell) {
        CheckRises(rows, &ChestData::Money, tell);
        for (std::size_t row = 0; row < rows.size(); ++row) {
            // Weights and Reward are handed out separately but belong together by place.
            if (rows[row].Weights.size() != rows[row].Reward.size())
                tell(row, "Weights", "there must be one for each Reward");
        }
    }

    const ChestData& GetDataWithMoney(float money) const {
        // With rows from 0, 5 and 20, an amount of 12 gets the row from 5. Returned lists and
        // texts are references into the table and end with its reload.
        return OrEmpty(FindBand(&ChestData::Money, money));
    }
    int GetCDTime(float money) const { return GetDataWithMoney(money).CDTime; }
    int GetLTLucky(float money) const { return GetDataWithMoney(money).LTLucky; }
    const std::vector<int>& GetReward(float money) const { return GetDataWithMoney(money).Reward; }
    const std::vector<int>& GetWeight(float money) const { return GetDataWithMoney(money).Weights; }
    const std::string& GetSpecialEffect(float money) const { return GetDataWithMoney(money).SpecialEffect; }
};
