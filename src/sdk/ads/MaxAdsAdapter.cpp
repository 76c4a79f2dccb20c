/*
 * Translates the mediation service's events, which name a unit, into the video and interstitial
 * events of AdsBase, and loads anew after each failure or end of an ad. Init starts the same cycle
 * for both units: load, show, hidden or failed, load again. The two flags follow the last load,
 * while the service itself knows whether an ad still waits. Whatever isn't the reward unit is
 * treated as the interstitial.
 */
#include "sdk/ads/MaxAdsAdapter.h"

#include "BuildSettings.h"
#include "framework/LogUtility.h"
#include "framework/TimerSystem.h"
#include "net/NetWorkHelper.h"
#include "sdk/ads/AdMediation.h"

namespace {

constexpr double kRetrySeconds = 3;

const std::string kInterstitialUnit = BuildSettings::kAdsInterstitialUnit;
const std::string kRewardUnit = BuildSettings::kAdsRewardUnit;

AdMediation& Service() {
    return AdMediation::Instance();
}

// The flag stays true after a show, until a load fails, so the service is asked too: it refuses
// while an ad is on screen or the unit is empty.
bool IsShowable(bool isReady, const std::string& unit) {
    return NetWorkHelper::NetworkCanReach() && isReady && Service().IsReady(unit);
}

bool TryShow(bool isShowable, const std::string& unit) {
    if (isShowable)
        Service().Show(unit);
    return isShowable;
}

} // namespace

void MaxAdsAdapter::Init() {
    LogUtility::Log("MaxAdsAdapter Init");
    // Initialize raises onInitialized before it returns, so LoadAll and the other handlers have to
    // be in place first.
    Service().onInitialized.Add(this, &MaxAdsAdapter::LoadAll);
    Service().onLoaded.Add(this, &MaxAdsAdapter::OnLoaded);
    Service().onLoadFailed.Add(this, &MaxAdsAdapter::OnLoadFailed);
    Service().onDisplayed.Add(this, &MaxAdsAdapter::OnDisplayed);
    Service().onDisplayFailed.Add(this, &MaxAdsAdapter::OnDisplayFailed);
    Service().onReward.Add(this, &MaxAdsAdapter::OnReward);
    Service().onHidden.Add(this, &MaxAdsAdapter::OnHidden);
    Service().Initialize(BuildSettings::kAdsSdkKey);
}

bool MaxAdsAdapter::HaveVideoAD(AdMoment) const {
    return IsShowable(_isRewardReady, kRewardUnit);
}

bool MaxAdsAdapter::HavePictureAD(AdMoment) const {
    return IsShowable(_isInterstitialReady, kInterstitialUnit);
}

bool MaxAdsAdapter::ShowVideoADS(AdMoment moment) {
    return TryShow(HaveVideoAD(moment), kRewardUnit);
}

bool MaxAdsAdapter::ShowPictureADS(AdMoment moment) {
    return TryShow(HavePictureAD(moment), kInterstitialUnit);
}

void MaxAdsAdapter::LoadAll() {
    Service().Load(kInterstitialUnit);
    Service().Load(kRewardUnit);
}

void MaxAdsAdapter::OnLoaded(const std::string& unit) {
    (unit == kRewardUnit ? _isRewardReady : _isInterstitialReady) = true;
}

void MaxAdsAdapter::OnLoadFailed(const std::string& unit, int) {
    (unit == kRewardUnit ? _isRewardReady : _isInterstitialReady) = false;
    // Without a network Load fails inside the call itself, so an immediate retry would recurse
    // without end.
    TimerSystem::Instance().AddTimerTask([unit](int) { Service().Load(unit); }, kRetrySeconds, /*count=*/1);
}

void MaxAdsAdapter::OnDisplayed(const std::string& unit) {
    (unit == kRewardUnit ? RewardBasedVideoOpen : InterstitialOpened).Raise();
}

void MaxAdsAdapter::OnDisplayFailed(const std::string& unit, int error) {
    (unit == kRewardUnit ? RewardBasedVideoFailed : InterstitialFailed).Raise(std::to_string(error));
    // Show has already taken the ad out of its unit, so the unit is empty now.
    Service().Load(unit);
}

void MaxAdsAdapter::OnReward(const std::string& unit) {
    if (unit == kRewardUnit) // others are only watched
        RewardBasedVideoClosed.Raise();
}

// For a watched video OnReward has run before, so listeners get RewardBasedVideoClosed first and
// then "Cancel".
void MaxAdsAdapter::OnHidden(const std::string& unit) {
    if (unit == kRewardUnit)
        RewardBasedVideoFailed.Raise("Cancel");
    else
        InterstitialFinished.Raise();
    Service().Load(unit);
}
