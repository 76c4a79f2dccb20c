/*
 * Runs two ways to a rewarded video: a button that plays one at once, and the store's button,
 * which appears while a growing offer is allowed. The first shows what the next video pays, fixes
 * that amount in an offer, and pays through the same offer once the video has been watched. The
 * second just notes when it was pressed.
 */
#include "ads/ADSButton.h"

#include "ads/rules/ADSShowManager.h"
#include "ads/rules/RewardADSManager.h"
#include "core/spin/PlayedMachine.h"
#include "engine/core/Node.h"
#include "engine/view/Text.h"
#include "framework/NetworkTimeHelper.h"
#include "sdk/analytics/AnalysisManager.h"
#include "ui/effects/CoinCollectController.h"
#include "userdata/UserDeviceLocalData.h"
#include "utility/StringUtility.h"

COMPONENT_TYPE(ADSButton, FIELD(Credits), FIELD(_collectioningControl), OPERATION(ShowRewardAD))
COMPONENT_TYPE(StoreRewardADSButton, FIELD(RewardAdsButton), OPERATION(OnButtonClick))

void ADSButton::OnFrame() {
    // Read anew each frame, so the amount rises as soon as another video has been counted.
    const int watched = UserDeviceLocalData::Instance().GetRewardAdsWatchTime();
    Credits->text =
        StringUtility::FormatNumberStringWithComma(RewardADSManager::GrowingCredits(watched)) + " Coins";
}

// What was watched is paid even if the store has been forced shut meanwhile.
void ADSButton::ShowRewardAD() {
    const std::shared_ptr<ADSControllerBase> offer =
        ADSControllerFactory::CreateADSController(ADSOpenSourceType::ADSButton);
    // Settles the amount before the video starts. The callback shares the offer and so keeps it
    // alive until then.
    offer->CalculateAdCredits();
    ADSShowManager::Instance().TryShowADS(offer->Moment, [offer, self = engine::Ref(this)](bool isWatched) {
        if (!isWatched)
            return;
        offer->WatchAdSuccess();
        // The button may be gone by now, so the coin effect is skipped without it, after the
        // payment.
        if (self)
            self->_collectioningControl->Show(true);
        const PlayedMachine& machine = PlayedMachine::Instance();
        AnalysisManager::Instance().WatchBonusAd(
            2,
            machine.Core ? machine.Name : "",
            offer->Moment,
            static_cast<int>(offer->ADSRewardCredits()),
            "Watching");
    });
}

void StoreRewardADSButton::OnFrame() {
    RewardAdsButton->SetActive(RewardADSManager::CanPopWindow(AdMoment::RewardGrowing));
}

void StoreRewardADSButton::OnButtonClick() {
    UserDeviceLocalData::Instance().LastRewardAdsShowTime = NetworkTimeHelper::Instance().GetNowTime();
}
