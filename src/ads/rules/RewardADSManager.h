#pragma once
#include "ads/rules/ADSControllers.h"
#include "framework/SimpleSingleton.h"

struct RealRTPCalculateLuckyModeEvent;

// What an offer's window shows: a first video, what it has paid, or another one.
ENUM(ADSPopWindowType, WatchAd, CollectReward, WatchAnother)

// Offers videos for credits. Their window is made elsewhere.
class RewardADSManager : public SimpleSingleton<RewardADSManager> {
public:
    RewardADSManager();

    // False if the rules for ads allow none now. The callback is for the mail's offer.
    bool TryPopRewardAd(ADSOpenSourceType source, ADSPopWindowType type, Callback<> callback = {});
    static bool CanPopWindow(AdMoment moment);
    void WatchRewardAd(const std::shared_ptr<ADSControllerBase>& controller); // and show what it pays
    engine::Event<const std::shared_ptr<ADSControllerBase>&, ADSPopWindowType> DoPopRewardAd; // its window

    // What a video pays after so many others today; from the third on it is the same.
    static std::uint64_t GrowingCredits(int watchTime);
    static void CountPaidVideo(); // begins the pause until the next offer
    void ResetBigWinADSLocalData();

private:
    void OnRealRTPCalculate(const RealRTPCalculateLuckyModeEvent&);
};
