/*
 * Passes play and stop on to a particle system, and does nothing without one.
 */
#include "ui/effects/FriendCoinController.h"

#include "engine/particles/ParticleSystem.h"

COMPONENT_TYPE(FriendCoinController, OPTIONAL(_particle))

void FriendCoinController::Play() {
    if (_particle)
        _particle->Play();
}

void FriendCoinController::Stop() {
    if (_particle)
        _particle->Stop();
}
