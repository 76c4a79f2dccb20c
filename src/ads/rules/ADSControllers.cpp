#include "ads/rules/ADSControllers.h"

#include "ads/rules/ADSShowManager.h"
#include "ads/rules/RewardADSManager.h"
#include "config/AdStrategyConfig.h"
#include "config/GroupConfig.h"
#include "config/NumericalInflationController.h"
#include "core/spin/PlayedMachine.h"
#include "events/SceneEvents.h"
#include "framework/NetworkTimeHelper.h"
#include "framework/TovrelEventManager.h"
#include "social/rules/MailFactory.h"
#include "social/rules/MailInfoManager.h"
#include "userdata/CreditsManager.h"
#include "userdata/SaveOnce.h"
#include "userdata/UserBasicData.h"
#include "userdata/UserDeviceLocalData.h"
#include "utility/RandomUtility.h"
#include "utility/TimeUtility.h"

namespace {

UserDeviceLocalData& Device() {
    return UserDeviceLocalData::Instance();
}

std::uint64_t RewardInflation(std::uint64_t credits) {
    return NumericalInflationController::Instance()
        .InflateCredits(InflatioType::Ads, credits)
        .Truncate<std::uint64_t>();
}

// Worth the more the more ads the player has watched today.
class GrowingRewardADSController : public ADSControllerBase {
public:
    explicit GrowingRewardADSController(ADSOpenSourceType source)
        : ADSControllerBase(AdMoment::RewardGrowing, source) {}

    void CalculateAdCredits() override {
        _adsRewardCredits = RewardADSManager::GrowingCredits(Device().GetRewardAdsWatchTime());
    }
    void WatchAdSuccess() override {
        AddCredits();
        Device().AddRewardAdsWatchTime();
    }
    void CollectAd() override {
        RewardADSManager::Instance().TryPopRewardAd(OpenSourceType, ADSPopWindowType::WatchAnother);
    }
};

// Whoever doesn't want the video may get an interstitial, once in a scene.
class OutofCreditsADSController : public GrowingRewardADSController {
public:
    OutofCreditsADSController() : GrowingRewardADSController(ADSOpenSourceType::OutofCredits) {
        TovrelEventManager::instance().AddListener(this, &OutofCreditsADSController::OnLoadSceneFinished);
    }
    void CloseAd() override {
        if (!Device().IsHadShowInterstitialOutOfCredits &&
            ADSShowManager::Instance().TryShowADS(AdMoment::InterstitialOutOfCredits))
            Device().IsHadShowInterstitialOutOfCredits = true;
    }

private:
    void OnLoadSceneFinished(const LoadSceneFinishedEvent&) {
        Device().IsHadShowInterstitialOutOfCredits = false;
    }
};

class MailADSController : public ADSControllerBase {
public:
    MailADSController() : ADSControllerBase(AdMoment::RewardAdMail, ADSOpenSourceType::Mail) {}

    void CalculateAdCredits() override {
        const std::vector<MailInfor>& mails = MailInfoManager::Instance().MailInfoList();
        const auto mail = std::ranges::find(mails, MailFactory::kRewardAd, &MailInfor::Type);
        _adsRewardCredits = mail == mails.end() ? 0 : RewardInflation(mail->Bonus);
    }
    void WatchAdSuccess() override {
        const SaveOnce once;
        AddCredits();
        CallBack();
    }
    void CloseAd() override { CallBack(); }
};

// Pays a win once more, or several times.
class BigWinADSController : public ADSControllerBase {
public:
    BigWinADSController() : ADSControllerBase(AdMoment::RewardBigWin, ADSOpenSourceType::BigWin) {}

    void CalculateAdCredits() override {
        _winAmount = PlayedMachine::Instance().WinAmount; // the next round sets it to 0
        _adsRewardCredits = GetBigWinAmountReward();
    }
    void WatchAdSuccess() override {
        const SaveOnce once;
        AddCredits();
        ReSetWatchBigWinAd();
    }
    void CloseAd() override { ReSetWatchBigWinAd(); }

private:
    // A whole multiple of the win, within the range.
    std::uint64_t GetBigWinAmountReward() const {
        const auto area =
            AdStrategyConfig::Instance().GetBigWinAmountArea(GroupConfig::Instance().GetAdStrategyId());
        if (!area || _winAmount == 0)
            return 0;
        const auto [min, max] = *area;
        const auto least = static_cast<int>((min + _winAmount - 1) / _winAmount);
        const auto most = static_cast<int>(max / _winAmount);
        if (most < least)
            return 0;
        return _winAmount *
            static_cast<std::uint64_t>(RandomUtility::RandomRangeWithoutRandomGenerator(least, most + 1));
    }
    void ReSetWatchBigWinAd() {
        RewardADSManager::Instance().ResetBigWinADSLocalData();
        UserBasicData& player = UserBasicData::Instance();
        if (TimeUtility::IsToday(player.LastWatchBigWinRewardAdTimeStamp))
            return;
        player.LastWatchBigWinRewardAdTimeStamp = NetworkTimeHelper::Instance().GetNowTimeStamp();
        player.Save();
    }
};

} // namespace

void ADSControllerBase::AddCredits() {
    CreditsManager::Instance().AddCredits(_adsRewardCredits, CreditsChangeSource::WatchBonusAdBonus);
    RewardADSManager::CountPaidVideo();
}

void ADSControllerBase::CallBack() {
    if (const ::Callback<> callback = std::exchange(Callback, {}))
        callback();
}

std::shared_ptr<ADSControllerBase> ADSControllerFactory::CreateADSController(ADSOpenSourceType source) {
    switch (source) {
    case ADSOpenSourceType::Mail:
        return std::make_shared<MailADSController>();
    case ADSOpenSourceType::ADSButton:
    case ADSOpenSourceType::LoginAds:
        return std::make_shared<GrowingRewardADSController>(source);
    case ADSOpenSourceType::OutofCredits:
        return std::make_shared<OutofCreditsADSController>();
    case ADSOpenSourceType::BigWin:
        return std::make_shared<BigWinADSController>();
    }
    return nullptr;
}
