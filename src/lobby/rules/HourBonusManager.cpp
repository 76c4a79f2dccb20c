#include "lobby/rules/HourBonusManager.h"

#include "activities/rules/ActivityManager.h"
#include "config/MapSettingConfig.h"
#include "config/NumericalInflationController.h"
#include "config/VIPConfig.h"
#include "events/ProgressEvents.h"
#include "framework/NetworkTimeHelper.h"
#include "framework/TovrelEventManager.h"
#include "progress/rules/RewardsManager.h"
#include "progress/rules/UserLevelSystem.h"
#include "progress/rules/VIPSystem.h"
#include "sdk/analytics/AnalysisManager.h"
#include "tables/RewardType.h"
#include "userdata/CreditsManager.h"
#include "userdata/SaveOnce.h"
#include "userdata/UserBasicData.h"
#include "utility/MathUtility.h"
#include "utility/RandomUtility.h"
#include "utility/TimeUtility.h"

namespace {

constexpr int kWheel = 1; // in the table of wheels

std::uint64_t AddForVips(std::uint64_t credits) {
    if (const VIPData* vip = VIPSystem::Instance().GetCurrVIPInforData())
        credits += MathUtility::ScaleCredits(credits, vip->HourBonusAddition);
    const VIPData* super = VIPConfig::Instance().FindSuperVIPData();
    if (super && UserBasicData::Instance().IsSuperVIP)
        credits += MathUtility::ScaleCredits(credits, super->HourBonusAddition);
    return credits;
}

std::uint64_t AdjustReward(std::uint64_t credits) {
    return MathUtility::ScaleCredits(AddForVips(credits), ActivityManager::Instance().GetHourBonusFactor());
}

std::uint64_t BaseCredits() {
    return static_cast<std::uint64_t>(UserLevelSystem::Instance().CurrUserLevelConfigData().HourBonus);
}

std::uint64_t Inflate(std::uint64_t credits) {
    return NumericalInflationController::Instance()
        .InflateCredits(InflatioType::HourBonus, credits)
        .Truncate<std::uint64_t>();
}

} // namespace

bool HourBonusManager::CanGetHourBonus() const {
    return NetworkTimeHelper::Instance().IsServerTimeGetted() && GetLeftTime() < 1;
}

std::int64_t HourBonusManager::GetLeftTime() const {
    const NetworkTimeHelper& time = NetworkTimeHelper::Instance();
    const DateTime now = time.GetNowTime();
    SavedAtOnce<DateTime>& last = UserBasicData::Instance().LastHourBonusDateTime;
    // Noted by a wrong clock, or further east. The wait begins now; without the server's time, which could
    // still show that now is wrong, it only looks so.
    if (last.Get() > now && time.IsServerTimeGetted())
        last = now;
    return _hourBonusInterval - std::max(TimeUtility::TimeLeft(now, last), std::int64_t{0});
}

void HourBonusManager::SetIntervalRate(float rate) {
    _hourBonusInterval = static_cast<int>(OriginInterval * rate);
}

int HourBonusManager::StepCount() const {
    return std::max(MapSettingConfig::Instance().Read("HourBonusStep", 5), 1);
}

int HourBonusManager::GetCurGotStep() const { // the setting may have become smaller
    return std::clamp(UserBasicData::Instance().HourBonusGotStep.Get(), 0, StepCount() - 1);
}

RewardType HourBonusManager::GetCurRewardType() const {
    const bool isLast = GetCurGotStep() == StepCount() - 1;
    return isLast && !Wheel().MapWhellCells.empty() ? RewardType::Wheel : RewardType::Credits;
}

std::uint64_t HourBonusManager::GetHourBonusWithoutActive() const {
    return Inflate(AddForVips(BaseCredits()));
}

RewardType HourBonusManager::GetReward() {
    const SaveOnce once;
    const RewardType type = GetCurRewardType();
    const std::uint64_t credits = type == RewardType::Wheel ? GetWheelReward() : GetCreditsReward();
    UserBasicData& records = UserBasicData::Instance();
    records.HourBonusGotStep = (GetCurGotStep() + 1) % StepCount();
    *records.LastHourBonusDateTime = NetworkTimeHelper::Instance().GetNowTime();
    Pay(type, credits);
    if (type == RewardType::Credits)
        AnalysisManager::Instance().GetTimeBonus(credits, /*lucky=*/0);
    return type;
}

int HourBonusManager::FreeWheelBonusCount() const {
    const int count = UserBasicData::Instance().FreeWheelBonus;
    return count > 0 && !Wheel().MapWhellCells.empty() ? count : 0;
}

void HourBonusManager::GainFreeWheelReward() {
    const SaveOnce once;
    UserBasicData::Instance().FreeWheelBonus = FreeWheelBonusCount() - 1;
    Pay(RewardType::Wheel, GetWheelReward());
}

void HourBonusManager::Pay(RewardType type, std::uint64_t credits) {
    RewardNode reward;
    reward.SetAsCreditsReward(credits);
    reward.RewardParam = engine::NameOf(CreditsChangeSource::HourlyBonus);
    RewardsManager::Instance().AddReward({reward}, /*merge=*/false);
    TovrelEventManager::instance().Raise(HourBonusGetRewardEvent{type, credits});
}

MapWheel HourBonusManager::Wheel() const {
    return MapWheelConfig::Instance()
        .GetMapWheelById(kWheel, UserLevelSystem::Instance().Level())
        .value_or(MapWheel());
}

std::uint64_t HourBonusManager::GetCreditsReward() const {
    return Inflate(AdjustReward(BaseCredits()));
}

std::uint64_t HourBonusManager::GetWheelReward() {
    const MapWheel wheel = Wheel();
    const int draw = RandomUtility::RandomRangeWithoutRandomGenerator(0, wheel.TotalWeight());
    ResultWheelIndex = wheel.GetWheelIndexByWeight(draw);
    const std::int64_t reward = wheel.MapWhellCells[ResultWheelIndex].Reward;
    ResultWheelReward = AdjustReward(static_cast<std::uint64_t>(reward));
    return ResultWheelReward;
}
