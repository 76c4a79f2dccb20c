#include "config/Bands.h"
#include "config/IAPCatalogConfig.h"
#include "config/check/CommonRules.h"
#include "tables/NewMissionData.h"
#include "tables/NewMissionGroupData.h"
#include "tables/PassExtraTargetData.h"
#include "tables/PassStageData.h"

#include <set>

namespace content {
namespace {

void EveryPlayerHasMissions(const Table& table) {
    const std::vector<NewMissionData> missions = RowsOf<NewMissionData>(table, "NewMission");
    const auto groups = RowsOf<NewMissionGroupData>(table, "NewMissionGroup");
    std::map<std::pair<MissionFreshType, int>, std::set<int>> chains; // of each kind and inflation level
    std::set<int> ids;
    int highest = 1;
    for (std::size_t row = 0; row < missions.size(); ++row) {
        const NewMissionData& mission = missions[row];
        if (!ids.insert(mission.Id).second)
            table.Report(row, "Id", "each mission has a number of its own");
        const auto group = std::ranges::find(groups, mission.Group, &NewMissionGroupData::Group);
        if (group != groups.end())
            chains[{group->FreshType, mission.InflatLevel}].insert(mission.SubGroup);
        highest = std::max(highest, mission.InflatLevel);
    }
    for (int level = 1; level <= highest; ++level) {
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
        if (std::ranges::any_of(weekly, [&](int chain) { return daily.contains(chain); }))
            table.Report(missions.size(), "SubGroup", "a weekly chain has the number of a daily one" + place);
    }
}

void PassStagesAreForSale(const Table& table) {
    const auto products = RowsOf<IAPCatalogData>(table, "Game/GameSetting_IAPCatalog");
    const std::vector<PassStageData> stages = RowsOf<PassStageData>(table, "PassStage");
    for (std::size_t row = 0; row < stages.size(); ++row) {
        const std::string number = std::to_string(row + 1);
        if (stages[row].Stage != static_cast<int>(row) + 1)
            table.Report(row, "Stage", "must be " + number + ": every stage has its row");
        if (row > 0 && stages[row].PlayerLevel <= stages[row - 1].PlayerLevel)
            table.Report(row, "PlayerLevel", "must be above the row before");
        if (std::ranges::find(products, "PassBuy" + number, &IAPCatalogData::Title) == products.end())
            table.Report(row, "Stage", "there is no product PassBuy" + number);
    }
}

void ExtraTargetsRise(const Table& table) {
    const auto targets = RowsOf<PassExtraTargetData>(table, "PassExtraTarget");
    CheckRises(targets, &PassExtraTargetData::Score, std::bind_front(&Table::Report, &table));
    for (std::size_t row = 0; row < targets.size(); ++row) {
        if (targets[row].Level != static_cast<int>(row))
            table.Report(row, "Level", "must be " + std::to_string(row) + ": every level has its row");
    }
}

const Rules kRules = {
    {"NewMission/NewMissionSetting_NewMission", EveryPlayerHasMissions},
    {"NewMission/NewMissionSetting_PassExtraTarget", ExtraTargetsRise},
    {"NewMission/NewMissionSetting_PassStage", PassStagesAreForSale},
};

} // namespace
} // namespace content
