#include "config/check/CommonRules.h"
#include "tables/RewardsData.h"
#include "utility/StringParsing.h"

namespace content {
namespace {

void PackedRewardsExist(const Table& table) {
    const std::vector<RewardsData> rewards = RowsOf<RewardsData>(table, "Rewards");
    for (std::size_t row = 0; row < rewards.size(); ++row) {
        if (rewards[row].RewardType != RewardType::RewardPack)
            continue;
        for (const std::string& part : StringUtility::Split(rewards[row].RewardParam, ';'))
            IdExists(table, row, "RewardParam", part.substr(0, part.find(',')), "Rewards");
    }
}

const Rules kRules = {
    {"Game/GameSetting_Rewards", PackedRewardsExist},
    {"Game/GameSetting_VIP", MachinesAreForVIPs, "ExclusiveMachine"},
};

} // namespace
} // namespace content
