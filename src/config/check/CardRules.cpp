#include "config/check/CommonRules.h"
#include "tables/CollectCardData.h"
#include "tables/CollectCardGroupData.h"
#include "tables/FranticSpinData.h"
#include "utility/StringParsing.h"

namespace content {
namespace {

void WheelRewardsExist(const Table& table) {
    const std::vector<FranticSpinData> cells = RowsOf<FranticSpinData>(table, "FranticSpin");
    for (std::size_t row = 0; row < cells.size(); ++row) {
        for (const std::string& id : StringUtility::Split(cells[row].RewardIds, ';'))
            IdExists(table, row, "RewardIds", id, "Game/GameSetting_Rewards");
    }
}

// Such a group would be complete, and pay, from the start.
void GroupsHaveCards(const Table& table) {
    const auto cards = RowsOf<CollectCardData>(table, "CollectCard");
    const std::vector<CollectCardGroupData> groups = RowsOf<CollectCardGroupData>(table, "CollectCardGroup");
    for (std::size_t row = 0; row < groups.size(); ++row) {
        if (std::ranges::count(cards, groups[row].Group, &CollectCardData::Group) == 0)
            table.Report(row, "Group", "no card belongs to it");
    }
}

const Rules kRules = {
    {"Activities/ActivitiesSetting_FranticSpin", WheelRewardsExist},
    {"Game/GameSetting_CollectCardGroup", GroupsHaveCards},
    {"Game/GameSetting_CardWeightByBet", NumbersRead, "CollectWeight"},
    {"Game/GameSetting_CardWeightByBet", NumbersRead, "CountWeight"},
    {"Game/GameSetting_CardWeightByBet", NumbersRead, "NewPlayerCollectWeight"},
    {"Game/GameSetting_CardWeightByBet", NumbersRead, "NewPlayerCountWeight"},
};

} // namespace
} // namespace content
