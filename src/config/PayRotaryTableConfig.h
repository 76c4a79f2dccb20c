#pragma once
#include "config/ConfigTable.h"
#include "tables/PayRotaryTableData.h"

// The cells of the wheel whose spins are sold. It has 4 levels, each with prizes and odds of its own.
class PayRotaryTableConfig : public ConfigTable<PayRotaryTableConfig, PayRotaryTableData> {
public:
    static constexpr const char* Name = "PayRotaryTable";
    static void Check(const std::vector<PayRotaryTableData>& rows, const TellMistake& tell);

    std::vector<PayRotaryTableData> ListSheet() const; // with the prizes for the player's level
    std::vector<std::int64_t> GetBonusListById(int wheelLevel) const; // from 1; empty for others
};
