#pragma once
#include "engine/core/Event.h"

#include <string>

enum class AdMoment;

// What the game asks of a service for ads. Rewarded videos are those that players want to see; interstitials
// come between two screens.
class AdsBase : public engine::Object {
public:
    virtual void Init() = 0;
    virtual bool HaveVideoAD(AdMoment moment) const = 0; // now
    virtual bool HavePictureAD(AdMoment moment) const = 0;
    virtual bool ShowVideoADS(AdMoment moment) = 0; // false if none was started
    virtual bool ShowPictureADS(AdMoment moment) = 0;

    engine::Event<> InterstitialOpened, InterstitialFinished;
    engine::Event<> RewardBasedVideoOpen;
    engine::Event<> RewardBasedVideoClosed; // and has earned its reward
    // Why; "Cancel" whenever a video closes, also after its reward.
    engine::Event<const std::string&> InterstitialFailed, RewardBasedVideoFailed;

protected:
    bool _isRewardReady = false, _isInterstitialReady = false;
};
