/*
 * Leads a video offer from the question whether it may appear to its payment. TryPopRewardAd
 * prepares a controller and raises DoPopRewardAd with it; WatchRewardAd takes such a controller,
 * shows the video and raises the same event with CollectReward once it has been watched. Apart
 * from that, an event about the RTP sets a flag in the device's data, which stays until
 * ResetBigWinADSLocalData clears it.
 */
#include "ads/rules/RewardADSManager.h"

#include "ads/rules/ADSShowManager.h"
#include "config/AdStrategyConfig.h"
#include "config/GroupConfig.h"
#include "core/features/RTPCtrlManager.h"
#include "core/spin/PlayedMachine.h"
#include "events/MachineEvents.h"
#include "framework/NetworkTimeHelper.h"
#include "framework/TovrelEventManager.h"
#include "userdata/UserDeviceLocalData.h"

namespace {

UserDeviceLocalData& Device() {
    return UserDeviceLocalData::Instance();
}

} // namespace

RewardADSManager::RewardADSManager() {
    TovrelEventManager::instance().AddListener(this, &RewardADSManager::OnRealRTPCalculate);
}

bool RewardADSManager::TryPopRewardAd(ADSOpenSourceType source, ADSPopWindowType type, Callback<> callback) {
    const std::shared_ptr<ADSControllerBase> controller = ADSControllerFactory::CreateADSController(source);
    if (!CanPopWindow(controller->Moment))
        return false;
    // The controller is complete before the event is raised, since listeners get it at once.
    controller->Callback = std::move(callback);
    controller->CalculateAdCredits();
    DoPopRewardAd.Raise(controller, type);
    return true;
}

bool RewardADSManager::CanPopWindow(AdMoment moment) {
    return ADSShowManager::Instance().CanShowADS(moment);
}

void RewardADSManager::WatchRewardAd(const std::shared_ptr<ADSControllerBase>& controller) {
    // The lambda shares the controller, so it lives until the ad has ended. A refused ad reports
    // false at once and pays nothing.
    ADSShowManager::Instance().TryShowADS(controller->Moment, [this, controller](bool isWatched) {
        if (!isWatched)
            return;
        controller->WatchAdSuccess();
        DoPopRewardAd.Raise(controller, ADSPopWindowType::CollectReward);
    });
}

std::uint64_t RewardADSManager::GrowingCredits(int watchTime) {
    // Times outside 0 to 2 take the nearest step: 5 counts as 2, and -1 as 0.
    return static_cast<std::uint64_t>(AdStrategyConfig::Instance().GetRewardCreditByTimes(
        GroupConfig::Instance().GetAdStrategyId(), std::clamp(watchTime, 0, 2)));
}

void RewardADSManager::CountPaidVideo() {
    Device().LastGetGetRewardADSVedioTime = NetworkTimeHelper::Instance().GetNowTime();
    Device().RewardADSVedioPlayTime() = Device().RewardADSVedioPlayTime() + 1;
}

void RewardADSManager::ResetBigWinADSLocalData() {
    if (Device().IsPopBigWinRewardADSWhenEnterLongLucky)
        Device().IsPopBigWinRewardADSWhenEnterLongLucky = false;
}

void RewardADSManager::OnRealRTPCalculate(const RealRTPCalculateLuckyModeEvent&) {
    if (!Device().IsPopBigWinRewardADSWhenEnterLongLucky &&
        RTPCtrlManager::Instance().IsRTPBackToIdeal(PlayedMachine::Instance().BetAmount))
        Device().IsPopBigWinRewardADSWhenEnterLongLucky = true;
}
