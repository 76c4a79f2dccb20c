/*
 * Checks bet lists and the levels that open bets. Common rules cover the machines of a list, and
 * EveryBetOpensOnce compares the two tables.
 */
#include "config/check/CommonRules.h"
#include "tables/BetOptionData.h"
#include "tables/BetUnlockSettingData.h"

namespace content {
namespace {

void EveryBetOpensOnce(const Table& table) {
    const auto levels = RowsOf<BetUnlockSettingData>(table, "BetUnlockSetting");
    const auto lists = RowsOf<BetOptionData>(table, "BetOption");
    // front() and back() below need a row in each table.
    if (levels.empty() || lists.empty())
        return;
    // Indices count from 0: if the first list has 10 bets, the last row must open index 9.
    const std::ptrdiff_t highest = std::ssize(lists.front().Options) - 1;
    if (levels.back().BetOptionsIndex != highest)
        table.Report(
            levels.size() - 1,
            "BetOptionsIndex",
            "must be " + std::to_string(highest) + ", the highest bet of the first list");
}

const Rules kRules = {
    {"Game/GameSetting_BetOption", MachinesAreForVIPs, "Machines"},
    {"Game/GameSetting_BetOption", MachinesExist, "Machines"},
    {"Game/GameSetting_BetUnlockSetting", EveryBetOpensOnce},
};

} // namespace
} // namespace content
