#include "ads/WatchAdsButton.h"

#include "engine/core/Node.h"
#include "engine/view/Text.h"
#include "sdk/ads/RewardADSManager.h"
#include "userdata/UserDeviceLocalData.h"
#include "utility/StringUtility.h"

COMPONENT_TYPE(WatchAdsButton, FIELD(RewardAdsButton), FIELD(RewardAdsText), OPERATION(OnWatchADSButtonDown))

void WatchAdsButton::OnStart() {
    Start(Refresh());
}

engine::Step WatchAdsButton::Refresh() {
    while (true) {
        RewardAdsButton->SetActive(RewardADSManager::CanPopWindow(AdMoment::RewardGrowing));
        RewardAdsText->text = StringUtility::FormatNumberStringWithComma(
            RewardADSManager::GrowingCredits(UserDeviceLocalData::Instance().GetRewardAdsWatchTime()));
        co_await engine::Seconds(1);
    }
}

void WatchAdsButton::OnWatchADSButtonDown() {
    RewardADSManager::Instance().TryPopRewardAd(ADSOpenSourceType::ADSButton, ADSPopWindowType::WatchAd);
}
