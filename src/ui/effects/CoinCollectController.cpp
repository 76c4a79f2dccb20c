/*
 * Runs a coin effect together with its sound and the event that makes credits count. Show switches
 * the effect off first, whatever it is asked for; without an effect it returns before sound and
 * event, too.
 */
#include "ui/effects/CoinCollectController.h"

#include "engine/core/Node.h"
#include "events/CreditsEvents.h"
#include "framework/FrameTimer.h"
#include "framework/TovrelEventManager.h"
#include "ui/audio/AudioManager.h"
#include "ui/effects/FriendCoinController.h"

COMPONENT_TYPE(
    CoinCollectController, OPTIONAL(_coinEffect), FIELD(_sound), FIELD(_countSeconds), OPERATION(Show))

namespace {

constexpr float kShow = 3; // seconds

} // namespace

void CoinCollectController::Show(bool isShown) {
    if (!_coinEffect)
        return;
    _coinEffect->GetNode().SetActive(false); // coins that still fly begin anew
    if (!isShown)
        return;
    _coinEffect->GetNode().SetActive(true);
    _coinEffect->Stop();
    _coinEffect->Play();
    // The timer of an earlier call would hide the new coins too soon: after a second call at two
    // seconds, they would last only one.
    _coroutine.Stop();
    TovrelEventManager::instance().Raise(CoinTextTickEvent{_countSeconds, -1});
    _coroutine = FrameTimer::Start(*this, kShow, [this] { _coinEffect->GetNode().SetActive(false); });
    AudioManager::PlaySound(_sound);
}
