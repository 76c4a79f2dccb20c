#pragma once
#include "events/AdEvents.h"
#include "framework/Callback.h"
#include "framework/Singleton.h"

#include <memory>
#include <string>

class AdsBase;
struct LoadSceneFinishedEvent;

ENUM(AdType, Reward, Plaque) // a plaque is an interstitial

// The gate that every ad goes through: it decides by the player's ad strategy and records, and by rules of
// the moment. One ad is shown at a time.
class ADSShowManager : public Singleton<ADSShowManager> {
    COMPONENT(ADSShowManager, Singleton<ADSShowManager>)
public:
    static constexpr float PlayADSTimeout = 2; // seconds within which an ad is open, or has failed

    ADSShowManager();
    ~ADSShowManager() override;
    void Init();

    // The end action hears once whether the ad ended with success, at once if none is shown.
    bool TryShowADS(AdMoment moment, Callback<bool> endAction = {}, Callback<> openAction = {});
    // The rules alone. The reason is why not, for the log; some have none.
    bool CanShowADS(AdMoment moment, std::string* reason = nullptr);
    bool CanShowRewardCommon(AdMoment moment, std::string* reason = nullptr) const;
    bool HaveVideoAD(AdMoment moment) const;
    bool IsPlaying() const { return _isPlaying; } // from a request that was granted until its end
    static AdType GetAdTypeByMoment(AdMoment moment) {
        return moment > AdMoment::InterstitialType ? AdType::Plaque : AdType::Reward;
    }

    engine::Event<> onFailure; // of a video that the player wanted to see: it has to be told

private:
    using Refusal = std::optional<std::string>; // none: the ad is allowed
    Refusal CheckMoment(AdMoment moment);
    Refusal CheckEnterMachine();
    bool StartShow(AdMoment moment);
    void DrawNeedShowTimes();
    engine::Step TimeOut();

    void ADSOpened();
    void ADSFinished() { End(/*isSuccess=*/true, "Success"); }
    void ADSFailed(const std::string& code) { End(/*isSuccess=*/false, code); }
    void End(bool isSuccess, const std::string& code);
    void OnLoadSceneFinished(const LoadSceneFinishedEvent& event);

    std::unique_ptr<AdsBase> _ads;
    AdMoment _moment = AdMoment::None; // of the last show
    bool _isPlaying = false;
    Callback<bool> _endAction;
    Callback<> _openAction;
    engine::StepHandle _timeOut;

    // Interstitials at the door of a machine come after so many visits.
    int _showPlaqueTime = 0; // ads shown in this interval
    int _needShowTimes = 1;  // visits that it takes, drawn anew with each ad
    int _inGameTime = 0;     // visits since the last interstitial
};
