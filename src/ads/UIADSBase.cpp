#include "ads/UIADSBase.h"

#include "ads/rules/ADSShowManager.h"
#include "config/AdBonusConfig.h"
#include "config/AdStrategyConfig.h"
#include "config/GroupConfig.h"
#include "core/spin/PlayedMachine.h"
#include "engine/core/Node.h"
#include "engine/view/Text.h"
#include "events/CreditsEvents.h"
#include "framework/LogUtility.h"
#include "framework/TovrelEventManager.h"
#include "sdk/analytics/AnalysisManager.h"
#include "ui/windows/UIManager.h"
#include "userdata/CreditsManager.h"
#include "userdata/SaveOnce.h"
#include "userdata/UserBasicData.h"
#include "userdata/UserMachineData.h"
#include "utility/StringUtility.h"

COMPONENT_TYPE(UIADSBase, FIELD(WatchRoot), FIELD(WinRoot), FIELD(RewardTexts), OPERATION(OnWatchButtonClick))
COMPONENT_TYPE(BigWinAds)
COMPONENT_TYPE(LoginAds)
COMPONENT_TYPE(UIADSFailed)

namespace {

constexpr const char* kFailAds = "failAds";

} // namespace

void UIADSBase::Show() {
    _isPaid = false;
    _reward = GetCreditsBaseOnRate();
    for (engine::Text* text : RewardTexts)
        text->text = StringUtility::FormatNumberStringWithComma(_reward);
    WatchRoot->SetActive(true);
    WinRoot->SetActive(false);
    PopUpWithExitButton::Show();
}

void UIADSBase::Hide() {
    PopUpWithExitButton::Hide();
    if (std::exchange(_isPaid, false))
        TovrelEventManager::instance().Raise(CollectingCoinsEffectEvent{-1});
}

void UIADSBase::OnWatchButtonClick() {
    ADSShowManager::Instance().TryShowADS(GetBonus().moment, [self = engine::Ref(this)](bool isWatched) {
        if (isWatched && self)
            self->OnWatchFinish();
    });
}

void UIADSBase::OnWatchFinish() {
    AddBonus(_reward);
    _isPaid = true;
    WatchRoot->SetActive(false);
    WinRoot->SetActive(true);
    AnalysisManager::Instance().WatchBonusAd(2, MachineName(), GetBonus().moment, _reward, "Watching");
}

int UIADSBase::GetCreditsBaseOnRate() const {
    return AdBonusConfig::Instance().GetRandomAdBonusRewardByAdType(GetBonus().type);
}

void UIADSBase::AddBonus(int credits) {
    CreditsManager::Instance().AddCredits(static_cast<std::uint64_t>(credits), GetBonus().source);
}

// --- the three windows

void BigWinAds::TryShowBigWinReward() {
    std::string reason;
    if (ADSShowManager::Instance().CanShowADS(AdMoment::RewardBigWin, &reason))
        UIManager::Instance().ShowPopup<BigWinAds>("Map/ADS/ADS_BigWin");
    else
        LogUtility::Log("ADSShowManager Show Ads RewardBigWin Failed Because ", reason);
}

UIADSBase::Bonus BigWinAds::GetBonus() const {
    return {"bigWinAds", AdMoment::RewardBigWin, CreditsChangeSource::BigWinAdsBonus};
}

UIADSBase::Bonus LoginAds::GetBonus() const {
    return {"loginAds", AdMoment::RewardLogin, CreditsChangeSource::LoginAdsBonus};
}

void UIADSFailed::TryShow() {
    const AdBonusData* row = AdBonusConfig::Instance().GetAdBonusDataByAdType(kFailAds);
    const bool isValid = row && UserMachineData::Instance().TotalSpinCount >= row->RequireSpinCount &&
        AdStrategyConfig::Instance().IsFailAdActive(GroupConfig::Instance().GetAdStrategyId());
    if (isValid && ADSShowManager::Instance().CanShowRewardCommon(AdMoment::None))
        UIManager::Instance().ShowPopup<UIADSFailed>("Map/ADS/ADS_Fail");
}

UIADSBase::Bonus UIADSFailed::GetBonus() const {
    return {kFailAds, AdMoment::RewardFaild, CreditsChangeSource::LoginAdsBonus};
}

int UIADSFailed::GetCreditsBaseOnRate() const {
    const AdBonusData* row = AdBonusConfig::Instance().GetAdBonusDataByAdType(kFailAds);
    if (!row || row->BasicRewardCredits.empty())
        return 0;
    const int last = static_cast<int>(row->BasicRewardCredits.size()) - 1;
    return row->BasicRewardCredits[std::clamp(UserBasicData::Instance().FailAds.Get(), 0, last)];
}

void UIADSFailed::AddBonus(int credits) {
    const SaveOnce once;
    UserBasicData::Instance().FailAds = UserBasicData::Instance().FailAds + 1;
    UIADSBase::AddBonus(credits);
}

std::string UIADSFailed::MachineName() const {
    return PlayedMachine::Instance().Core ? PlayedMachine::Instance().Name : "";
}
