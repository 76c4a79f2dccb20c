/*
 * Checks the sheets of missions, their groups, and the passes, so that players find something to
 * do on each day and products for what they are offered. kRules ties the checks to sheets; they
 * share no state, and each reads the rows it needs with RowsOf, from its own sheet and from others
 * by name. Problems go to Table::Report with a row and a column, and checking goes on after them.
 * Where a whole row is lacking, the number of rows is given, which is one past the last.
 * CountConditionsRead lets code outside use the check of count conditions.
 */
#include "config/Bands.h"
#include "config/IAPCatalogConfig.h"
#include "config/check/CommonRules.h"
#include "core/spin/CoreDefine.h"
#include "missions/rules/MissionCountHandler.h"
#include "missions/rules/MissionUnlockHandler.h"
#include "tables/ActivityData.h"
#include "tables/MachineUnlockSettingData.h"
#include "tables/NewMissionData.h"
#include "tables/NewMissionGroupData.h"
#include "tables/NewMissionTargetData.h"
#include "tables/NumericalInflationRuleData.h"
#include "tables/PassExtraTargetData.h"
#include "tables/PassStageData.h"
#include "utility/StringParsing.h"

#include <set>

namespace content {
namespace {

// Gathers the SubGroup numbers of each kind and level in one pass, then walks all levels from 1 to
// the highest seen, so a level that is skipped gets reported too. With missions at levels 1 and 3
// only, level 2 gives seven reports for weekdays and one for weekly chains.
void EveryPlayerHasMissions(const Table& table) {
    const std::vector<NewMissionData> missions = RowsOf<NewMissionData>(table, "NewMission");
    const auto groups = RowsOf<NewMissionGroupData>(table, "NewMissionGroup");
    std::map<std::pair<MissionFreshType, int>, std::set<int>> chains; // of each kind and inflation level
    std::set<int> ids;
    // Starts at 1, so that a sheet without missions is still reported for level 1.
    int highest = 1;
    for (std::size_t row = 0; row < missions.size(); ++row) {
        const NewMissionData& mission = missions[row];
        if (!ids.insert(mission.Id).second)
            table.Report(row, "Id", "each mission has a number of its own");
        // A mission whose group isn't found adds to no chain, but its level still counts for the
        // highest.
        const auto group = std::ranges::find(groups, mission.Group, &NewMissionGroupData::Group);
        if (group != groups.end())
            chains[{group->FreshType, mission.InflatLevel}].insert(mission.SubGroup);
        highest = std::max(highest, mission.InflatLevel);
    }
    for (int level = 1; level <= highest; ++level) {
        // The brackets add an empty set where a kind or level has no chains, and the checks below
        // then report it. Adding the second set leaves the first reference valid, as std::map
        // doesn't move its elements.
        const std::set<int>& daily = chains[{MissionFreshType::Daily, level}];
        const std::set<int>& weekly = chains[{MissionFreshType::Weekly, level}];
        const std::string place = " at InflatLevel " + std::to_string(level);
        for (int day = 1; day <= 7; ++day) {
            if (!daily.contains(day))
                table.Report(
                    missions.size(),
                    "SubGroup",
                    "there is nothing for weekday " + std::to_string(day) + place);
        }
        // Five are drawn, and not those of the week before.
        if (weekly.size() < 10)
            table.Report(missions.size(), "SubGroup", "there must be 10 weekly chains" + place);
        // The two kinds may not share a SubGroup at one level: beside daily chains 1 to 7, a
        // weekly chain 7 is reported and a weekly chain 8 is not.
        if (std::ranges::any_of(weekly, [&](int chain) { return daily.contains(chain); }))
            table.Report(missions.size(), "SubGroup", "a weekly chain has the number of a daily one" + place);
    }
}

// The missions of a day open one after the other, so the first must not wait for anything. The day's own
// bonus is collected before a mission could count it.
void DaysCanBeDone(const Table& table) {
    using enum MissionType;
    // The types that may open a day. DailyBonus isn't among them.
    constexpr MissionType kPlaying[] = {
        Spin, SpecialWin, SpinInDifferentMachine, CostBet, WinAmount, WinCount, LimitedSpin};
    const auto groups = RowsOf<NewMissionGroupData>(table, "NewMissionGroup");
    const std::vector<NewMissionData> missions = RowsOf<NewMissionData>(table, "NewMission");
    std::set<std::tuple<int, int, int>> begun; // chains
    for (std::size_t row = 0; row < missions.size(); ++row) {
        const NewMissionData& mission = missions[row];
        const auto group = std::ranges::find(groups, mission.Group, &NewMissionGroupData::Group);
        if (group == groups.end() || group->FreshType != MissionFreshType::Daily)
            continue;
        // The insertion succeeds just for the first row of each group, level and chain, so the
        // order of rows in the sheet decides which mission opens the day.
        const bool isFirst = begun.insert({mission.Group, mission.InflatLevel, mission.SubGroup}).second;
        // A chain that begins with DailyBonus gets this report alone; the other one is for a
        // DailyBonus further down the chain.
        if (isFirst && std::ranges::count(kPlaying, mission.MissionType) == 0)
            table.Report(row, "MissionType", "a day must begin with a mission that playing does");
        else if (mission.MissionType == DailyBonus)
            table.Report(row, "MissionType", "players have collected the day's bonus before");
    }
}

template <class T>
bool Reads(const std::string& parameter) {
    return NumberText::Read<T>(parameter).has_value();
}

// One entry that doesn't read makes the whole list fail.
template <class T>
bool AllRead(const std::string& parameters) {
    return std::ranges::all_of(StringUtility::Split(parameters), Reads<T>);
}

// Tells whether a parameter has the form that its condition needs: a list of numbers for
// AppointMachine, a list of WinType names for SpecialWin, and a single number for the bets,
// TournamentRank and LimitedSpin. None and SmallGame fail with every parameter, so a row that
// names them as a condition is reported.
bool ConditionReads(MissionCountType type, const std::string& parameter) {
    switch (type) {
    case MissionCountType::AppointMachine:
        return AllRead<int>(parameter);
    case MissionCountType::MoreBet:
    case MissionCountType::LessBet:
        // Bets are read with 64 bits, since an amount such as 3000000000 doesn't fit an int.
        return Reads<std::uint64_t>(parameter);
    case MissionCountType::SpecialWin:
        return std::ranges::all_of(StringUtility::Split(parameter), [](const std::string& name) {
            return engine::FromName<WinType>(name).has_value();
        });
    case MissionCountType::TournamentRank:
    case MissionCountType::LimitedSpin:
        return Reads<int>(parameter);
    case MissionCountType::None:
    case MissionCountType::SmallGame:
        break;
    }
    return false; // it is no condition
}

// The same for unlock conditions; ConditionsRead gets one overload or the other by the enum it is
// made for.
bool ConditionReads(MissionUnlockType type, const std::string& parameter) {
    switch (type) {
    case MissionUnlockType::PreMission:
    case MissionUnlockType::PreMissionNotComplete:
        return AllRead<int>(parameter);
    case MissionUnlockType::Time:
        return AllRead<std::uint64_t>(parameter);
    // These two take a single int, which is read after the switch.
    case MissionUnlockType::MissionScore:
    case MissionUnlockType::VipLevel:
        break;
    }
    return Reads<int>(parameter);
}

// Splits both texts at semicolons and pairs the parts by position: the second parameter belongs to
// the second condition. Type is the enum whose names are accepted, and it also selects the
// matching ConditionReads.
template <class Type>
void ConditionsRead(
    const Table& table,
    std::size_t row,
    const char* column,
    const std::string& kinds,
    const std::string& parameters) {
    const std::vector<std::string> types = StringUtility::Split(kinds, ';');
    const std::vector<std::string> values = StringUtility::Split(parameters, ';');
    // Two empty texts mean that the row has no conditions, which is fine. If only one is empty,
    // the checks below still run.
    if (kinds.empty() && parameters.empty())
        return;
    if (types.size() != values.size())
        table.Report(row, column, "there must be a parameter for each condition");
    // After a report about unequal numbers, the pairs that do exist are still checked. The smaller
    // size keeps the index inside both lists.
    for (std::size_t i = 0; i < std::min(types.size(), values.size()); ++i) {
        const auto type = engine::FromName<Type>(types[i]);
        // An unknown name must be caught first, because there is no type to pass on then.
        if (!type || !ConditionReads(*type, values[i]))
            table.Report(row, column, "the condition " + types[i] + " " + values[i] + " doesn't read");
    }
}

// A faulty one would cost everybody all missions.
void MissionConditionsRead(const Table& table) {
    const std::vector<NewMissionData> missions = RowsOf<NewMissionData>(table, "NewMission");
    for (std::size_t row = 0; row < missions.size(); ++row) {
        const NewMissionData& mission = missions[row];
        // Problems are filed under the column of parameters, even when it is the name of the
        // condition that doesn't read.
        ConditionsRead<MissionCountType>(table, row, "CountParams", mission.CountTypes, mission.CountParams);
        ConditionsRead<MissionUnlockType>(
            table, row, "UnlockParams", mission.UnlockTypes, mission.UnlockParams);
    }
}

// The lowest level of players who get missions of this inflation level.
int LowestLevel(const Table& table, int inflationLevel) {
    // Level 1 needs no rule. Level n is reached at entry n - 2 of ReachingCondition: if a single
    // Rewards rule lists 20 and 50, level 2 gives 20 and level 3 gives 50. Level 4 has no entry
    // there and falls back to the limit of the event below.
    if (inflationLevel > 1) {
        for (const auto& rule :
             RowsOf<NumericalInflationRuleData>(table, "System/SystemSetting_NumericalInflationRule")) {
            if (rule.InflationSystemType == InflatioType::Rewards &&
                inflationLevel - 2 < std::ssize(rule.ReachingCondition))
                return rule.ReachingCondition[inflationLevel - 2];
        }
    }
    // The first event of type NewMission decides; without one, players of level 1 are assumed.
    for (const ActivityData& event : RowsOf<ActivityData>(table, "Activities/ActivitiesSetting_Activity")) {
        if (event.Type == ActivityType::NewMission)
            return event.LevelLimit;
    }
    return 1;
}

// Looks up each machine that an AppointMachine condition names and compares its Val with the
// lowest level at which a player can get the mission. If that level is 20, a machine with Val 20
// passes and one with 21 is reported. A Vip machine is reported whatever its Val.
void MissionsNameOpenMachines(const Table& table) {
    const auto machines = RowsOf<MachineUnlockSettingData>(table, "Game/GameSetting_MachineUnlockSetting");
    const std::vector<NewMissionData> missions = RowsOf<NewMissionData>(table, "NewMission");
    for (std::size_t row = 0; row < missions.size(); ++row) {
        const NewMissionData& mission = missions[row];
        // These are the same pairs as in ConditionsRead, which already reports lists of unequal
        // length, so the loop just stops at the shorter one.
        const std::vector<std::string> types = StringUtility::Split(mission.CountTypes, ';');
        const std::vector<std::string> values = StringUtility::Split(mission.CountParams, ';');
        for (std::size_t i = 0; i < std::min(types.size(), values.size()); ++i) {
            if (types[i] != engine::NameOf(MissionCountType::AppointMachine))
                continue;
            const int level = LowestLevel(table, mission.InflatLevel);
            for (const std::string& id : StringUtility::Split(values[i])) {
                // An id that doesn't read is looked up as -1, and so is reported as unknown unless
                // a machine has that id.
                const auto machine = std::ranges::find(
                    machines, NumberText::Read<int>(id).value_or(-1), &MachineUnlockSettingData::Id);
                if (machine == machines.end())
                    table.Report(row, "CountParams", "there is no machine with the id " + id);
                else if (machine->MapMachineType == MapMachineType::Vip || machine->Val > level)
                    table.Report(row, "CountParams", "players can't play " + machine->Key + " yet");
            }
        }
    }
}

// Else its pass would be sold beside an empty track.
void SeasonsHaveTargets(const Table& table) {
    if (!table.Find("NewMission/NewMissionSetting_NewMissionTarget"))
        return; // comes with the missions, which a live update may find missing
    const auto groups = RowsOf<NewMissionGroupData>(table, "NewMission/NewMissionSetting_NewMissionGroup");
    const auto targets = RowsOf<NewMissionTargetData>(table, "NewMission/NewMissionSetting_NewMissionTarget");
    const std::vector<ActivityData> events = RowsOf<ActivityData>(table, "Activity");
    for (std::size_t row = 0; row < events.size(); ++row) {
        if (events[row].Type != ActivityType::Pass)
            continue;
        // A season finds its group through its ID written as text: the event 12 needs a group
        // whose FreshParam is "12". At least one target must then carry the number of that group.
        const auto group =
            std::ranges::find(groups, std::to_string(events[row].ID), &NewMissionGroupData::FreshParam);
        // The test for the end comes first, as there is no group to read from otherwise.
        if (group == groups.end() ||
            std::ranges::count(targets, group->Group, &NewMissionTargetData::Group) == 0)
            table.Report(row, "ID", "NewMissionTarget has no levels for this season");
    }
}

// The season sells one pass, which has level 1.
void PassesCanBeBought(const Table& table) {
    const auto groups = RowsOf<NewMissionGroupData>(table, "NewMissionGroup");
    const auto targets = RowsOf<NewMissionTargetData>(table, "NewMissionTarget");
    for (std::size_t row = 0; row < targets.size(); ++row) {
        // Targets of other kinds of groups, or of a group that isn't found, are passed over and
        // may have any ExpansiveLevel.
        const auto group = std::ranges::find(groups, targets[row].Group, &NewMissionGroupData::Group);
        if (group != groups.end() && group->FreshType == MissionFreshType::Pass &&
            targets[row].ExpansiveLevel > 1)
            table.Report(row, "ExpansiveLevel", "nobody can buy a pass above level 1");
    }
}

// The position of a row decides what it must hold. The third row needs Stage 3, a PlayerLevel
// above that of the second row, and a product with the title PassBuy3.
void PassStagesAreForSale(const Table& table) {
    const auto products = RowsOf<IAPCatalogData>(table, "Game/GameSetting_IAPCatalog");
    const std::vector<PassStageData> stages = RowsOf<PassStageData>(table, "PassStage");
    for (std::size_t row = 0; row < stages.size(); ++row) {
        const std::string number = std::to_string(row + 1);
        if (stages[row].Stage != static_cast<int>(row) + 1)
            table.Report(row, "Stage", "must be " + number + ": every stage has its row");
        // An equal level is reported as well. The first row has none before it, and row - 1 would
        // wrap around to a huge index there.
        if (row > 0 && stages[row].PlayerLevel <= stages[row - 1].PlayerLevel)
            table.Report(row, "PlayerLevel", "must be above the row before");
        // The title comes from the position and not from Stage, so a wrong Stage alone doesn't
        // also bring a report about the product.
        if (std::ranges::find(products, "PassBuy" + number, &IAPCatalogData::Title) == products.end())
            table.Report(row, "Stage", "there is no product PassBuy" + number);
    }
}

// CheckRises looks at the scores and files what it finds through this table's Report. Levels count
// from 0 here, unlike the stages of PassStagesAreForSale, so the first row has Level 0 and the
// third has Level 2.
void ExtraTargetsRise(const Table& table) {
    const auto targets = RowsOf<PassExtraTargetData>(table, "PassExtraTarget");
    CheckRises(targets, &PassExtraTargetData::Score, std::bind_front(&Table::Report, &table));
    for (std::size_t row = 0; row < targets.size(); ++row) {
        if (targets[row].Level != static_cast<int>(row))
            table.Report(row, "Level", "must be " + std::to_string(row) + ": every level has its row");
    }
}

// A sheet may have several entries, one for each check. A check reads its own sheet through the
// same table as the others, so new ones can be added here without touching the rest.
const Rules kRules = {
    {"Activities/ActivitiesSetting_Activity", SeasonsHaveTargets},
    {"NewMission/NewMissionSetting_NewMission", EveryPlayerHasMissions},
    {"NewMission/NewMissionSetting_NewMission", DaysCanBeDone},
    {"NewMission/NewMissionSetting_NewMission", MissionConditionsRead},
    {"NewMission/NewMissionSetting_NewMission", MissionsNameOpenMachines},
    {"NewMission/NewMissionSetting_NewMissionTarget", PassesCanBeBought},
    {"NewMission/NewMissionSetting_PassExtraTarget", ExtraTargetsRise},
    {"NewMission/NewMissionSetting_PassStage", PassStagesAreForSale},
};

} // namespace

// The template above can't be named from outside this file. This gives other checks its version
// for count conditions, with the row and column under which they want problems reported.
void CountConditionsRead(
    const Table& table,
    std::size_t row,
    const char* column,
    const std::string& kinds,
    const std::string& parameters) {
    ConditionsRead<MissionCountType>(table, row, column, kinds, parameters);
}

} // namespace content
