/*
 * Opens the effect, plays the sound and starts the credits ticking, then hides the effect after
 * EffectContinueTime. A new call stops the steps under way first, so an older wait can't hide the
 * effect early.
 */
#include "ui/effects/GetCredits.h"

#include "events/CreditsEvents.h"
#include "framework/TovrelEventManager.h"
#include "framework/UIUtility.h"
#include "ui/audio/AudioManager.h"

using namespace engine;

void GetCredits::PlayGetCreditEffect() {
    _steps.StopAll();
    _steps.Start(Play());
}

Step GetCredits::Play() {
    _effectObj = UIUtility::OpenUIOrCreatOPen(_effectObj, "GainCredits/GainCredits");
    AudioManager::PlaySound(AudioType::HourlyBonusCreditsRollUp);
    TovrelEventManager::instance().Raise(CoinTextTickEvent{EffectContinueTime, -1});
    co_await Seconds(EffectContinueTime);
    // The scene may have gone during the wait, and the node with it.
    if (_effectObj)
        _effectObj->SetActive(false);
}
