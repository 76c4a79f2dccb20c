#include "lobby/rules/HourBonusManager.h"

#include "config/MapSettingConfig.h"
#include "config/VIPConfig.h"
#include "events/ProgressEvents.h"
#include "framework/NetworkTimeHelper.h"
#include "framework/TovrelEventManager.h"
#include "lobby/rules/NumericalInflationController.h"
#include "lobby/rules/UserLevelSystem.h"
#include "lobby/rules/VIPSystem.h"
#include "tables/RewardType.h"
#include "userdata/CreditsManager.h"
#include "userdata/UserBasicData.h"
#include "utility/RandomUtility.h"
#include "utility/TimeUtility.h"

namespace {

constexpr int kWheel = 1; // in the table of wheels

// Single precision on purpose: what VIP levels add is defined by this rounding.
std::uint64_t Add(std::uint64_t credits, const VIPData* vip) {
    return credits +
        static_cast<std::uint64_t>(static_cast<float>(credits) * (vip ? vip->HourBonusAddition : 0));
}

std::uint64_t AdjustReward(std::uint64_t credits) {
    credits = Add(credits, VIPSystem::Instance().GetCurrVIPInforData());
    return UserBasicData::Instance().IsSuperVIP ? Add(credits, VIPConfig::Instance().FindSuperVIPData())
                                                : credits;
}

} // namespace

bool HourBonusManager::CanGetHourBonus() const {
    return NetworkTimeHelper::Instance().IsServerTimeGetted() && GetLeftTime() < 1;
}

std::int64_t HourBonusManager::GetLeftTime() const {
    const DateTime now = NetworkTimeHelper::Instance().GetNowTime();
    return OriginInterval - TimeUtility::TimeLeft(now, UserBasicData::Instance().LastHourBonusDateTime);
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
    const UserLevelSystem& levels = UserLevelSystem::Instance();
    const auto base = static_cast<std::uint64_t>(levels.CurrUserLevelConfigData().HourBonus);
    return NumericalInflationController::Instance()
        .InflateCredits(InflatioType::HourBonus, AdjustReward(base), levels.Level())
        .Truncate<std::uint64_t>();
}

RewardType HourBonusManager::GetReward() {
    const RewardType type = GetCurRewardType();
    const std::uint64_t credits = type == RewardType::Wheel ? GetWheelReward() : GetHourBonusWithoutActive();
    UserBasicData& records = UserBasicData::Instance();
    records.HourBonusGotStep = (GetCurGotStep() + 1) % StepCount();
    *records.LastHourBonusDateTime = NetworkTimeHelper::Instance().GetNowTime();
    CreditsManager::Instance().AddCredits(credits, CreditsChangeSource::HourlyBonus); // saves all of it
    TovrelEventManager::instance().Raise(HourBonusGetRewardEvent{type, credits});
    return type;
}

MapWheel HourBonusManager::Wheel() const {
    return MapWheelConfig::Instance()
        .GetMapWheelById(kWheel, UserLevelSystem::Instance().Level())
        .value_or(MapWheel());
}

std::uint64_t HourBonusManager::GetWheelReward() {
    const MapWheel wheel = Wheel();
    const int draw = RandomUtility::RandomRangeWithoutRandomGenerator(0, wheel.TotalWeight());
    ResultWheelIndex = wheel.GetWheelIndexByWeight(draw);
    const std::int64_t reward = wheel.MapWhellCells[ResultWheelIndex].Reward;
    ResultWheelReward = AdjustReward(static_cast<std::uint64_t>(reward));
    return ResultWheelReward;
}
