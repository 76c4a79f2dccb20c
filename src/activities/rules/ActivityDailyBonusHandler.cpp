#include "activities/rules/ActivityDailyBonusHandler.h"

#include "framework/NetworkTimeHelper.h"
#include "progress/rules/RewardsManager.h"
#include "userdata/SaveOnce.h"
#include "utility/TimeUtility.h"

bool ActivityDailyBonusHandler::CanGainBonus() {
    const NetworkTimeHelper& time = NetworkTimeHelper::Instance();
    if (!time.IsServerTimeGetted() || !_activity)
        return false;
    AdjustWhichDay();
    return WhichDay() < TotalDays() && TimeUtility::DaysLeft(LastGainDate(), time.GetNowTime()) > 0;
}

void ActivityDailyBonusHandler::AdjustWhichDay() {
    const DateTime start =
        TimeUtility::ConvertTimeStampToDate(static_cast<std::uint64_t>(_activity->ActivityData.StartDate));
    const int days = TimeUtility::DaysLeft(LastGainDate(), NetworkTimeHelper::Instance().GetNowTime());
    const bool isBroken = _data.breakSign && days >= 2 && WhichDay() < TotalDays();
    if (LastGainDate() < start || isBroken)
        SetWhichDay(0);
}

void ActivityDailyBonusHandler::GetDayBonus() {
    const SaveOnce once;
    if (!CanGainBonus())
        return;
    RewardsManager::Instance().AddReward(GetReward(WhichDay()), /*merge=*/true);
    SetWhichDay(WhichDay() + 1);
    SetLastGainDate(NetworkTimeHelper::Instance().GetNowTime());
}

std::vector<RewardNode> ActivityDailyBonusHandler::GetReward(int day) const {
    return day < TotalDays() ? RewardsManager::Instance().GetRewardsById(_data.rewardIds[day])
                             : std::vector<RewardNode>();
}

std::int64_t ActivityDailyBonusHandler::GetMinRewardValue(int day) const {
    const std::vector<RewardNode> rewards = GetReward(day);
    return rewards.empty() ? -1
                           : std::ranges::min_element(rewards, {}, &RewardNode::RewardValue)->RewardValue;
}
