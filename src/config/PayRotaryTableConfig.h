#pragma once
#include "config/ConfigTable.h"
#include "tables/PayRotaryTableData.h"

// The cells of the wheel whose spins are sold. It has 4 levels, each with prizes and odds of its own.
class PayRotaryTableConfig : public ConfigTable<PayRotaryTableConfig, PayRotaryTableData> {
public:
    static constexpr const char* Name = "PayRotaryTable";
    static void Check(const std::vector<PayRotaryTableData>& rows, const TellMistake& tell);

    std::vector<PayRotaryTableData> ListSheet() const; // with the prizes for the player's level
    // Of each cell, for a level from 1; empty for others.
    std::vector<std::int64_t> GetBonusListById(int wheelLevel) const;
    // The chances, on a day of the player's daily bonus.
    std::vector<float> GetProbListById(int wheelLevel, int dayType) const;
};
