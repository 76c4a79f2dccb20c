#include "tools/content/GameRules.h"

#include "config/ConfigManager.h"
#include "tables/BetOptionData.h"
#include "tables/BetUnlockSettingData.h"

namespace content {
namespace {

// The rows of the table itself or of another one of its workbook; none if that cannot be read.
template <class Row>
std::vector<Row> RowsOf(const Table& table, const char* name) {
    const Sheet* sheet = table.Find(name);
    return sheet ? TableSheet<Row>(*sheet).DataArray : std::vector<Row>();
}

void EveryBetOpensOnce(const Table& table) {
    const auto levels = RowsOf<BetUnlockSettingData>(table, "BetUnlockSetting");
    const auto lists = RowsOf<BetOptionData>(table, "BetOption");
    if (levels.empty() || lists.empty())
        return;
    const std::ptrdiff_t highest = std::ssize(lists.front().Options) - 1;
    if (levels.back().BetOptionsIndex != highest)
        table.Report(
            levels.size() - 1,
            "BetOptionsIndex",
            "must be " + std::to_string(highest) + ", the highest bet of the first list");
}

constexpr struct {
    const char* table;
    void (*rule)(const Table& table);
} kRules[] = {
    {"Game/GameSetting_BetUnlockSetting", EveryBetOpensOnce},
};

} // namespace

void ApplyGameRules(const Table& table) {
    ConfigManager::Check(table.name, table.sheet, std::bind_front(&Table::Report, &table));
    for (const auto& [name, rule] : kRules) {
        if (name == table.name)
            rule(table);
    }
}

} // namespace content
