#include "config/check/CommonRules.h"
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

const Rules kRules = {
    {"Activities/ActivitiesSetting_FranticSpin", WheelRewardsExist},
    {"Game/GameSetting_CardWeightByBet", NumbersRead, "CollectWeight"},
    {"Game/GameSetting_CardWeightByBet", NumbersRead, "CountWeight"},
    {"Game/GameSetting_CardWeightByBet", NumbersRead, "NewPlayerCollectWeight"},
    {"Game/GameSetting_CardWeightByBet", NumbersRead, "NewPlayerCountWeight"},
};

} // namespace
} // namespace content
