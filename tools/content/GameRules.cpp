/*
 * Applies to one table the checks of ConfigManager and then the rules listed here, chosen by the
 * table's name. Rules that compare several tables get their rows through RowsOf, and report at a
 * row of the table they were called for. ApplyGameRules is the one way in; the two lists tell it
 * which rule belongs to which table, so a new rule takes effect once it stands there.
 */
#include "tools/content/GameRules.h"

#include "config/ConfigManager.h"
#include "core/spin/CoreDefine.h"
#include "tables/BetOptionData.h"
#include "tables/BetUnlockSettingData.h"
#include "tables/JackpotNewData.h"
#include "tables/MachineUnlockSettingData.h"
#include "tables/MapSettingData.h"
#include "utility/StringParsing.h"

#include <set>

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
    // Only the last level is compared, and only with the first list: if that has 10 bets, their
    // indices run from 0 to 9 and the last level must name 9. The report goes to the last row.
    const std::ptrdiff_t highest = std::ssize(lists.front().Options) - 1;
    if (levels.back().BetOptionsIndex != highest)
        table.Report(
            levels.size() - 1,
            "BetOptionsIndex",
            "must be " + std::to_string(highest) + ", the highest bet of the first list");
}

void MachinesCanBePlayed(const Table& table) {
    for (std::size_t row = 0; row < table.sheet.RowCount(); ++row) {
        const auto machine = table.sheet.Get<std::string>(row, "Key");
        // Its Basic sheet stands for the whole workbook.
        if (!table.Find("Machine/" + machine + "_Basic"))
            table.Report(row, "Key", "machine " + machine + " has no workbook");
    }
}

void NewPlayersCanPlay(const Table& table) {
    const auto settings = RowsOf<MapSettingData>(table, "MapSetting");
    const auto setting = std::ranges::find(settings, "NewPlayerEnterMachine", &MapSettingData::Key);
    if (setting == settings.end() || setting->Val.empty())
        return; // they begin in the lobby
    const auto machines = RowsOf<MachineUnlockSettingData>(table, "MachineUnlockSetting");
    // A machine without a row is as closed as one with a level above 1; both are reported at the
    // setting, not at the machine, since this rule belongs to MapSetting.
    const auto machine = std::ranges::find(machines, setting->Val, &MachineUnlockSettingData::Key);
    if (machine == machines.end() || machine->NewUserUnlockLevel > 1)
        table.Report(setting - settings.begin(), setting->Key, setting->Val + " is not open at level 1");
}

void JackpotsGrow(const Table& table) {
    std::map<std::string, int> lists; // how many of the two lists name a machine
    for (const MapSettingData& setting : RowsOf<MapSettingData>(table, "MapSetting")) {
        if (setting.Key != "SingleJackpotMachines" && setting.Key != "FourJackpotMachines")
            continue;
        for (const std::string& machine : StringUtility::Split(setting.Val))
            ++lists[machine];
    }
    std::set<std::pair<std::string, JackpotPoolType>> seen;
    const std::vector<JackpotNewData> pools = RowsOf<JackpotNewData>(table, "JackpotNew");
    for (std::size_t row = 0; row < pools.size(); ++row) {
        const JackpotNewData& pool = pools[row];
        // 0 means that no list has the machine, 2 that both have it or one has it twice; the
        // lookup of an unlisted name adds a 0.
        if (lists[pool.MachineName] != 1)
            table.Report(
                row, "MachineName", "must stand in one of SingleJackpotMachines and FourJackpotMachines");
        // emplace fails on a pair that is there, so the first row of a machine and type passes and
        // each repetition is reported.
        if (!seen.emplace(pool.MachineName, pool.JackpotType).second)
            table.Report(row, "JackpotType", "the machine has this pool already");
        const auto isRange = [](const std::vector<std::int64_t>& range) {
            return range.size() == 2 && range[0] < range[1];
        };
        if (!isRange(pool.Addition))
            table.Report(row, "Addition", "must be a lower and a higher number");
        // isRange goes first, as Max[0] surely exists only then. With PoolInit 100, a Max of 100
        // and 200 fails, while 101 and 200 passes, so the pool has room to grow from the start.
        if (!isRange(pool.Max) || pool.Max[0] <= pool.PoolInit)
            table.Report(row, "Max", "must be a lower and a higher number above PoolInit");
    }
}

// Columns that name machines; some of these are still to come.
constexpr struct {
    const char *table, *column;
} kMachineColumns[] = {
    {"Game/GameSetting_BetOption", "Machines"},
    {"Game/GameSetting_JackpotNew", "MachineName"},
    {"Game/GameSetting_MachineUnlockSetting", "Key"},
    {"Game/GameSetting_RemoteMachineVersion", "Machine"},
    {"Game/GameSetting_VIP", "ExclusiveMachine"},
};

void MachinesExist(const Table& table, const char* column) {
    for (std::size_t row = 0; row < table.sheet.RowCount(); ++row) {
        // Texts can give several names for one cell, so one row can have several reports.
        for (const std::string& machine : table.sheet.Texts(row, column)) {
            if (std::ranges::find(CoreDefine::AllMachineNames, machine) ==
                std::end(CoreDefine::AllMachineNames))
                table.Report(row, column, "there is no machine " + machine);
        }
    }
}

constexpr struct {
    const char* table;
    void (*rule)(const Table& table);
} kRules[] = {
    {"Game/GameSetting_BetUnlockSetting", EveryBetOpensOnce},
    {"Game/GameSetting_JackpotNew", JackpotsGrow},
    {"Game/GameSetting_MachineUnlockSetting", MachinesCanBePlayed},
    {"Game/GameSetting_MapSetting", NewPlayersCanPlay},
};

} // namespace

void ApplyGameRules(const Table& table) {
    // The bound pointer is good only as long as the caller's table lives.
    ConfigManager::Check(table.name, table.sheet, std::bind_front(&Table::Report, &table));
    for (const auto& [name, column] : kMachineColumns) {
        if (name == table.name)
            MachinesExist(table, column);
    }
    for (const auto& [name, rule] : kRules) {
        if (name == table.name)
            rule(table);
    }
}

} // namespace content
