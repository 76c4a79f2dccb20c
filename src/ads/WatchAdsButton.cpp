#include "ads/WatchAdsButton.h"

#include "ads/rules/RewardADSManager.h"
#include "engine/core/Node.h"
#include "engine/view/Text.h"
#include "userdata/UserDeviceLocalData.h"
#include "utility/StringUtility.h"

COMPONENT_TYPE(WatchAdsButton, FIELD(RewardAdsButton), FIELD(RewardAdsText), OPERATION(OnWatchADSButtonDown))

namespace {

// The icon has no room for millions.
std::string Amount(std::uint64_t credits) {
    return credits < 1'000'000 ? StringUtility::FormatNumberStringWithComma(credits)
                               : StringUtility::FormatNumberToKMB(credits);
}

} // namespace

void WatchAdsButton::OnEnable() {
    Start(Refresh());
}

engine::Step WatchAdsButton::Refresh() {
    while (true) {
        RewardAdsButton->SetActive(RewardADSManager::CanPopWindow(AdMoment::RewardGrowing));
        RewardAdsText->text =
            Amount(RewardADSManager::GrowingCredits(UserDeviceLocalData::Instance().GetRewardAdsWatchTime()));
        co_await engine::Seconds(1);
    }
}

void WatchAdsButton::OnWatchADSButtonDown() {
    RewardADSManager::Instance().TryPopRewardAd(ADSOpenSourceType::ADSButton, ADSPopWindowType::WatchAd);
}
