#pragma once
#include "config/ConfigTable.h"
#include "tables/BetOptionData.h"

// Which bets a machine offers.
class BetOptionConfig : public ConfigTable<BetOptionConfig, BetOptionData> {
public:
    static constexpr const char* Name = "BetOption";
    static void Check(const std::vector<BetOptionData>& rows, const TellMistake& tell);

    std::vector<std::uint64_t> GetMachineBetOptions(std::string_view machineName) const; // ascending
    // Indexes beyond the list mean its first or last bet.
    std::uint64_t
    GetMachineBetOptionByIndex(std::string_view machineName, int betOptionsIndex, bool isMaxIndex) const;
    // From the first list of the table, whoever uses it. Events measure their prizes by it.
    std::uint64_t GetFirstOptionBetAmountByBetIndex(int betIndex) const;
};
