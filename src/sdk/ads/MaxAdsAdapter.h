#pragma once
#include "sdk/ads/AdsBase.h"

// Keeps one video and one interstitial of the mediation service ready, and tries again for ever.
class MaxAdsAdapter : public AdsBase {
public:
    void Init() override;
    bool HaveVideoAD(AdMoment moment) const override;
    bool HavePictureAD(AdMoment moment) const override;
    bool ShowVideoADS(AdMoment moment) override;
    bool ShowPictureADS(AdMoment moment) override;

private:
    void LoadAll();
    void OnLoaded(const std::string& unit);
    void OnLoadFailed(const std::string& unit, int error);
    void OnDisplayed(const std::string& unit);
    void OnDisplayFailed(const std::string& unit, int error);
    void OnReward(const std::string& unit);
    void OnHidden(const std::string& unit);
};
