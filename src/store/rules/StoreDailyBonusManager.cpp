#include "store/rules/StoreDailyBonusManager.h"

#include "config/NumericalInflationController.h"
#include "config/VIPConfig.h"
#include "framework/NetworkTimeHelper.h"
#include "progress/rules/VIPSystem.h"
#include "userdata/CreditsManager.h"
#include "userdata/SaveOnce.h"
#include "userdata/UserBasicData.h"
#include "utility/TimeUtility.h"

namespace {

constexpr std::chrono::hours kStartOfDay{8};

std::chrono::local_days BonusDayOf(DateTime date) {
    return DayOf(date - kStartOfDay);
}

std::chrono::local_days LastBonusDay() {
    return BonusDayOf(
        TimeUtility::ConvertTimeStampToDate(UserBasicData::Instance().StoreDailyBonusLastBonusDate));
}

} // namespace

bool StoreDailyBonusManager::GetReward() {
    if (IsColdingDown())
        return false;
    const SaveOnce once;
    UserBasicData& player = UserBasicData::Instance();
    const std::uint64_t reward = CurrentReward();
    player.StoreDailyBonusAccumulatedDays = (GetAccumulatedDays() + 1) % static_cast<int>(Rows().size());
    player.StoreDailyBonusLastBonusDate = NetworkTimeHelper::Instance().GetNowTimeStamp();
    CreditsManager::Instance().AddCredits(reward, CreditsChangeSource::DailyBonus);
    return true;
}

bool StoreDailyBonusManager::IsColdingDown() const {
    return !NetworkTimeHelper::Instance().IsServerTimeGetted() || Rows().empty() || DaysSinceLastBonus() < 1;
}

bool StoreDailyBonusManager::IsBroken() const {
    return DaysSinceLastBonus() > 1;
}

int StoreDailyBonusManager::GetAccumulatedDays() const {
    return IsBroken() ? 0 : UserBasicData::Instance().StoreDailyBonusAccumulatedDays.Get();
}

std::uint64_t StoreDailyBonusManager::CurrentReward() const {
    const StoreDailyBonusData* day = Find(&StoreDailyBonusData::Day, GetAccumulatedDays());
    const VIPData* vip = VIPSystem::Instance().GetCurrVIPInforData();
    const float reward = static_cast<float>(OrEmpty(day).BasicReward) * (1 + (vip ? vip->StoreAddition : 0));
    return NumericalInflationController::Instance()
        .InflateCredits(InflatioType::StoreDailyBonus, Decimal::FromSingle(reward))
        .Truncate();
}

int StoreDailyBonusManager::DaysSinceLastBonus() const {
    return static_cast<int>(
        (BonusDayOf(NetworkTimeHelper::Instance().GetNowTime()) - LastBonusDay()).count());
}

std::uint64_t StoreDailyBonusManager::DayAfterLastBonus(int days) {
    return TimeUtility::ConvertDateToTimeStamp(LastBonusDay() + std::chrono::days(days) + kStartOfDay);
}
