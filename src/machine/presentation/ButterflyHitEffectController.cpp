/*
 * Shows a node and hides it after a delay. A new call stops the pending timer, which would
 * otherwise cut it short.
 */
#include "machine/presentation/ButterflyHitEffectController.h"

#include "engine/core/Node.h"
#include "framework/FrameTimer.h"

using namespace engine;

COMPONENT_TYPE(ButterflyHitEffectController, FIELD(_hitEffect), FIELD(_hitDelayTime))

void ButterflyHitEffectController::Show() {
    _hitEffect->SetActive(true);
    _hide.Stop();
    _hide = FrameTimer::Start(*this, _hitDelayTime, [this] { _hitEffect->SetActive(false); });
}
