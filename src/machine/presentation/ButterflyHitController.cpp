/*
 * Moves one node from its resting place to a destination, shows a hit effect there and puts the
 * node back. The resting place is the node's own position, so StartPosition gives a point on the
 * way while a flight runs.
 */
#include "machine/presentation/ButterflyHitController.h"

#include "core/spin/BasicConfig.h"
#include "engine/animation/Tween.h"
#include "engine/core/Node.h"
#include "machine/MachineController.h"
#include "ui/audio/AudioManager.h"

using namespace engine;

COMPONENT_TYPE(ButterflyHitController, FIELD(_flyEffect), FIELD(_hitEffect), FIELD(_flyTime))

void ButterflyHitController::SetStartPosition(Vec2 position) {
    _flyEffect->SetPosition({position.x, position.y, 0});
}

Vec2 ButterflyHitController::StartPosition() const {
    return _flyEffect->WorldPosition();
}

Step ButterflyHitController::StartFly(Vec2 destination) {
    const BasicConfig& basic = MachineController::Instance().BasicConfig();
    const Vec3 start = _flyEffect->GetPlace().position;
    _hitEffect->SetActive(false); // it begins anew each time
    // Placed before the flight, because its position is then read as the flight's target.
    _hitEffect->SetWorldPosition(destination);
    _flyEffect->SetActive(true);
    AudioManager::PlaySound(basic.ButterflyDownAudio);
    co_await MoveTo(_flyEffect, _hitEffect->GetPlace().position, _flyTime, Ease::InOutSine);
    // Hidden before it goes back, so that the return isn't seen.
    _flyEffect->SetActive(false);
    _flyEffect->SetPosition(start);
    _hitEffect->SetActive(true);
    AudioManager::PlaySound(basic.ButterflyHitAudio);
}
