#include "config/check/CommonRules.h"
#include "tables/JackpotNewData.h"
#include "tables/MachineUnlockSettingData.h"
#include "tables/MapSettingData.h"
#include "utility/StringParsing.h"

#include <set>

namespace content {
namespace {

void MachinesCanBePlayed(const Table& table) {
    for (std::size_t row = 0; row < table.sheet.RowCount(); ++row) {
        const auto machine = table.sheet.Get<std::string>(row, "Key");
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
    const auto machine = std::ranges::find(machines, setting->Val, &MachineUnlockSettingData::Key);
    if (machine == machines.end() || machine->NewUserUnlockLevel > 1 ||
        machine->MapMachineType == MapMachineType::Vip)
        table.Report(setting - settings.begin(), setting->Key, setting->Val + " is not open at level 1");
}

constexpr std::string_view kWholeSettings[] = {
    "AutoBetThreshold",
    "BackFlowRewardLimitedDay",
    "DefaultScrollSecond",
    "DoubleLevelUpDay",
    "DoubleLevelUpOn",
    "EnableTinyRoom",
    "EnableVipRoom",
    "EnableVipRoomBillboard",
    "HalloweenOn",
    "HourBonusStep",
    "InOutGameAds",
    "LightEffectMinBet",
    "LobbyID",
    "MachineComment_DayInterval",
    "MachineComment_FirstNoCommentDayPeriod",
    "MachineComment_MinInterval",
    "MachineComment_RewardVal",
    "MachineComment_TimesTopLimitPerDay",
    "MinSpinCountOfPopTimeLimitStore",
    "NewPlayerCollectCardCount",
    "PauseMinutesOfReloadGame",
    "PauseMinutesOnNewDayOfReloadGame",
    "RewardAdsCD",
    "ShowAdsAtFirstTime",
    "ShowPlaqueAdNeedTime",
    "TotalSpinCountToOpenScoreApp",
};

void SettingsAreNumbers(const Table& table) {
    const std::vector<MapSettingData> settings = RowsOf<MapSettingData>(table, "MapSetting");
    for (std::size_t row = 0; row < settings.size(); ++row) {
        const auto& [key, value] = settings[row];
        const bool isNumber = std::ranges::find(kWholeSettings, key) != std::end(kWholeSettings);
        if (isNumber && !value.empty() && !NumberText::Read<std::uint64_t>(value))
            table.Report(row, key, "\"" + value + "\" is not a whole number");
    }
}

void CommentsAreAskedFor(const Table& table) {
    for (const char* setting :
         {"DayInterval", "FirstNoCommentDayPeriod", "MinInterval", "RewardVal", "TimesTopLimitPerDay"}) {
        const std::string key = std::string("MachineComment_") + setting;
        const auto settings = RowsOf<MapSettingData>(table, "MapSetting");
        if (std::ranges::find(settings, key, &MapSettingData::Key) == settings.end())
            table.Report(settings.size(), key, "must be there");
    }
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
        if (lists[pool.MachineName] != 1)
            table.Report(
                row, "MachineName", "must stand in one of SingleJackpotMachines and FourJackpotMachines");
        if (!seen.emplace(pool.MachineName, pool.JackpotType).second)
            table.Report(row, "JackpotType", "the machine has this pool already");
        const auto isRange = [](const std::vector<std::int64_t>& range) {
            return range.size() == 2 && range[0] < range[1];
        };
        if (!isRange(pool.Addition))
            table.Report(row, "Addition", "must be a lower and a higher number");
        if (!isRange(pool.Max) || pool.Max[0] <= pool.PoolInit)
            table.Report(row, "Max", "must be a lower and a higher number above PoolInit");
    }
}

const Rules kRules = {
    {"Game/GameSetting_JackpotNew", MachinesExist, "MachineName"},
    {"Game/GameSetting_JackpotNew", JackpotsGrow},
    {"Game/GameSetting_MachineUnlockSetting", MachinesExist, "Key"},
    {"Game/GameSetting_MachineUnlockSetting", MachinesCanBePlayed},
    {"Game/GameSetting_MapSetting", CommentsAreAskedFor},
    {"Game/GameSetting_MapSetting", NewPlayersCanPlay},
    {"Game/GameSetting_MapSetting", SettingsAreNumbers},
    {"Game/GameSetting_RemoteMachineVersion", KeysAreThereOnce, "Machine"},
    {"Game/GameSetting_RemoteMachineVersion", MachinesExist, "Machine"},
};

// The list also comes alone, with a bundle of its own.
const WorkbookRules kWorkbookRules = {
    {"Game/GameSetting_MachineUnlockSetting", HasRows},
};

} // namespace
} // namespace content
