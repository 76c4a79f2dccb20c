#pragma once
#include "engine/core/Event.h"
#include "events/AdEvents.h"
#include "framework/Callback.h"

#include <cstdint>
#include <memory>

ENUM(ADSOpenSourceType, Mail, ADSButton, OutofCredits, BigWin, LoginAds) // where a video is offered

// One offer of a video, from its window to what it pays. Each kind knows its credits, and what follows.
class ADSControllerBase : public engine::Object {
public:
    explicit ADSControllerBase(AdMoment moment, ADSOpenSourceType source)
        : Moment(moment), OpenSourceType(source) {}

    virtual void CalculateAdCredits() = 0; // when its window is made
    virtual void WatchAdSuccess() { AddCredits(); }
    virtual void CollectAd() {} // the player has seen what was paid
    virtual void CloseAd() {}   // or doesn't want to watch

    std::uint64_t ADSRewardCredits() const { return _adsRewardCredits; }
    std::uint64_t WinAmount() const { return _winAmount; }

    const AdMoment Moment;
    const ADSOpenSourceType OpenSourceType;
    ::Callback<> Callback; // of whoever has offered it; once

protected:
    void AddCredits();
    void CallBack();

    std::uint64_t _adsRewardCredits = 0;
    std::uint64_t _winAmount = 0; // of which the credits are a multiple; 0 for most offers
};

namespace ADSControllerFactory {
std::shared_ptr<ADSControllerBase> CreateADSController(ADSOpenSourceType source);
}
