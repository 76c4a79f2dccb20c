/*
 * Picks the ad offer for a spin and draws what an ad pays, from the rows of one table.
 * GetBestFitAdBonusData first turns away players who get no offer at all, then puts each row
 * through the same filters and keeps the one with the highest Priority. The filters combine the
 * row's own limits with the player's spin count, the machine's name and the ad strategy of the
 * player's group. The row it returns points into the table, so it must not be kept over a reload.
 */
#include "config/AdBonusConfig.h"

#include "config/AdStrategyConfig.h"
#include "config/GroupConfig.h"
#include "framework/NetworkTimeHelper.h"
#include "userdata/UserBasicData.h"
#include "userdata/UserMachineData.h"
#include "utility/RandomUtility.h"
#include "utility/TimeUtility.h"

namespace {

constexpr int kDoubleWin = 0; // its AdTypeId

bool IsFor(const AdBonusData& row, const std::string& machine) {
    return std::ranges::find(row.UnavailableMachineList, machine) == row.UnavailableMachineList.end();
}

// Holds back double win rows alone; rows of another AdTypeId pass whatever the strategy says.
bool LimitByAdStrategy(const AdBonusData& row) {
    const int strategy = GroupConfig::Instance().GetAdStrategyId();
    return row.AdTypeId == kDoubleWin && !AdStrategyConfig::Instance().IsDoubleWinRewardAdActive(strategy);
}

} // namespace

void AdBonusConfig::Check(const std::vector<AdBonusData>& rows, const TellMistake& tell) {
    for (std::size_t row = 0; row < rows.size(); ++row) {
        // Rate holds the weights of the draw, and the index drawn from it is used in
        // BasicRewardCredits, so a longer Rate could lead beyond the end of the rewards.
        if (rows[row].Rate.size() != rows[row].BasicRewardCredits.size())
            tell(row, "Rate", "there must be one for each BasicRewardCredits");
    }
}

bool AdBonusConfig::AvailableForThisMachine(const std::string& machineName, int adTypeId) const {
    const AdBonusData* row = GetAdBonusDataByAdID(adTypeId);
    return row && IsFor(*row, machineName);
}

int AdBonusConfig::GetRandomAdBonusRewardByAdType(std::string_view adType) const {
    const AdBonusData* row = GetAdBonusDataByAdType(adType);
    if (!row || row->BasicRewardCredits.empty())
        return 0;
    const int drawn = RandomUtility::RandomIndexByWeightWithoutRandomGenerator(row->Rate);
    // A negative draw counts as the first reward.
    return row->BasicRewardCredits[std::max(drawn, 0)];
}

// The row must be an element of Rows(), not a copy: its address gives its place, by which a
// tester's count replaces RequireSpinCount. With a count of 5 the offer comes at spins 5, 10, 15
// and so on. A count below 1 turns the row off and also keeps the division from having a zero
// divisor.
bool AdBonusConfig::SpinCountSatisfied(const AdBonusData& row) const {
    const auto place = static_cast<std::size_t>(&row - Rows().data());
    const int count = place < _testSpinCounts.size() ? _testSpinCounts[place] : row.RequireSpinCount;
    return count >= 1 && UserMachineData::Instance().TotalSpinCount % count == 0;
}

const AdBonusData* AdBonusConfig::GetBestFitAdBonusData(const std::string& machineName) const {
    const UserBasicData& user = UserBasicData::Instance();
    // Before the first spin there must be no offer: 0 % count is 0, so SpinCountSatisfied would
    // let through each row whose count is at least 1.
    if (user.IsPayUser() || UserMachineData::Instance().TotalSpinCount == 0)
        return nullptr;
    const int days = TimeUtility::DaysLeft(user.RegistrationTime, NetworkTimeHelper::Instance().GetNowTime());
    const AdBonusData* best = nullptr;
    for (const AdBonusData& row : Rows()) {
        const bool isOffered = row.Enable && days >= row.MinRegisterDays && SpinCountSatisfied(row) &&
            IsFor(row, machineName) && !LimitByAdStrategy(row);
        // With >= the later row wins a tie: of the priorities 2, 5, 5 the third row is taken.
        if (isOffered && (!best || row.Priority >= best->Priority))
            best = &row;
    }
    return best;
}
