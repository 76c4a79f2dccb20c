#include "lobby/rules/DailyBonusManager.h"

#include "config/MapSettingConfig.h"
#include "config/VIPConfig.h"
#include "events/ProgressEvents.h"
#include "framework/NetworkTimeHelper.h"
#include "framework/TovrelEventManager.h"
#include "progress/rules/RewardsManager.h"
#include "progress/rules/VIPSystem.h"
#include "sdk/analytics/AnalysisManager.h"
#include "userdata/SaveOnce.h"
#include "userdata/UserBasicData.h"
#include "utility/MathUtility.h"
#include "utility/TimeUtility.h"

namespace {

constexpr int kLastBackFlowDay = 6;

DateTime Now() {
    return NetworkTimeHelper::Instance().GetNowTime();
}

std::int64_t VipAddition(std::int64_t credits) {
    const auto add = [credits](const VIPData* vip) {
        const float ratio = vip ? vip->DailyBonusAddition : 0;
        return static_cast<std::int64_t>(
            MathUtility::ScaleCredits(static_cast<std::uint64_t>(credits), ratio));
    };
    const bool isSuper = UserBasicData::Instance().IsSuperVIP;
    return add(VIPSystem::Instance().GetCurrVIPInforData()) +
        add(isSuper ? VIPConfig::Instance().FindSuperVIPData() : nullptr);
}

std::int64_t CreditsOf(const std::vector<RewardNode>& rewards) {
    return RewardsManager::GetRewardValueByType(rewards, RewardType::Credits);
}

} // namespace

// A day that lies further ahead than any time zone was noted by a wrong clock.
bool DailyBonusManager::CanGainDailyBonus() const {
    const int days = DaysSinceLastBonus();
    return NetworkTimeHelper::Instance().IsServerTimeGetted() && !Rows().empty() && (days >= 1 || days < -1);
}

void DailyBonusManager::RefreshDayBonus() {
    _rewards = GetRewardsByDay(GetSerialLoginDay());
    for (RewardNode& reward : _rewards) {
        if (reward.RewardType == RewardType::Credits)
            reward.RewardValue += VipAddition(reward.RewardValue);
    }
}

bool DailyBonusManager::GetDayBonus() {
    if (!CanGainDailyBonus())
        return false;
    const SaveOnce once;
    RewardsManager::Instance().AddReward(_rewards, /*merge=*/true);
    AnalysisManager::Instance().GetDailyBonus(
        CreditsOf(_rewards), /*longLuck=*/0, GetBonusIndex(), GetSerialLoginDay() + 1);
    Saved<std::uint64_t>& firstDayBack = UserBasicData::Instance().LastBackRewardTimeStamp;
    if (IsBackFlowBonus() && firstDayBack.Get() == 0)
        firstDayBack = NetworkTimeHelper::Instance().GetNowTimeStamp();
    UpdateLoginDay();
    TovrelEventManager::instance().Raise(DailyBonusGetEvent());
    return true;
}

int DailyBonusManager::GetSerialLoginDay() const {
    return DaysSinceLastBonus() == 1 ? UserBasicData::Instance().BonusDaysType.Get() : 0;
}

int DailyBonusManager::GetBonusIndex() const {
    return std::min(GetSerialLoginDay(), static_cast<int>(Rows().size()) - 1);
}

bool DailyBonusManager::IsBackFlowBonus() const {
    const int day = GetSerialLoginDay();
    const std::uint64_t firstDayBack = UserBasicData::Instance().LastBackRewardTimeStamp;
    if (day > kLastBackFlowDay)
        return false;
    if (firstDayBack == 0)
        return DaysSinceLastBonus() > MapSettingConfig::Instance().GetBackFlowRewardLimitedDay();
    return day == TimeUtility::DaysLeft(TimeUtility::ConvertTimeStampToDate(firstDayBack), Now());
}

const DailyBonusData& DailyBonusManager::GetDailyBonusDataByDay(int day) const {
    const auto row = static_cast<std::size_t>(day);
    return OrEmpty(Rows().empty() ? nullptr : &Rows()[std::min(row, Rows().size() - 1)]);
}

std::vector<RewardNode> DailyBonusManager::GetRewardsByDay(int day) const {
    const DailyBonusData& row = GetDailyBonusDataByDay(day);
    return RewardsManager::Instance().GetRewardsById(IsBackFlowBonus() ? row.BackRewardid : row.Rewardid);
}

std::int64_t DailyBonusManager::GetBaseBonus(int day) const {
    return CreditsOf(GetRewardsByDay(day));
}

std::int64_t DailyBonusManager::GetAdditionBonus(int day) const {
    return VipAddition(GetBaseBonus(day));
}

std::int64_t DailyBonusManager::GetLowerBonus(int day) const {
    const int id = GetDailyBonusDataByDay(day).Rewardid;
    return std::min(GetBaseBonus(day), CreditsOf(RewardsManager::Instance().GetRewardsById(id)));
}

// The last one never is, since it comes again.
bool DailyBonusManager::IsRewardRecieved(int day) const {
    return day < std::min(GetSerialLoginDay(), static_cast<int>(Rows().size()) - 1);
}

int DailyBonusManager::DaysSinceLastBonus() const {
    const DateTime last = UserBasicData::Instance().LastDayBonusDateTime;
    return TimeUtility::DaysLeft(last, Now());
}

void DailyBonusManager::UpdateLoginDay() {
    UserBasicData& records = UserBasicData::Instance();
    records.BonusDaysType = GetSerialLoginDay() + 1;
    records.LastDayBonusDateTime = Now();
    records.LastLoginDateTime = Now();
    records.LoginDays = records.LoginDays + 1;
}
