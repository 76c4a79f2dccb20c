/*
 * Delays effects in two ways. DelayEffect switches its whole node on and off, once from its start;
 * DelayEffectTest leaves the node on and plays or stops the particle systems below it at each
 * enabling.
 */
#include "ui/effects/DelayEffect.h"

#include "engine/core/Node.h"
#include "engine/particles/ParticleSystem.h"
#include "framework/FrameTimer.h"

using namespace engine;

COMPONENT_TYPE(DelayEffect, FIELD(_startDelay), FIELD(_closeDelay))
COMPONENT_TYPE(DelayEffectTest, FIELD(_startDelay), FIELD(_closeDelay))

void DelayEffect::OnStart() {
    // Both delays count from the start, not from each other: with 1 and 3 the node is seen for two
    // seconds.
    if (_closeDelay >= 0)
        _steps.Start(SetActiveAfter(_closeDelay, false));
    if (_startDelay > 0) {
        _steps.Start(SetActiveAfter(_startDelay, true));
        GetNode().SetActive(false);
    }
}

Step DelayEffect::SetActiveAfter(float seconds, bool isActive) {
    co_await Seconds(seconds);
    GetNode().SetActive(isActive);
}

void DelayEffectTest::OnCreate() {
    std::vector<ParticleSystem*> systems;
    GetNode().GetAllBelow(systems);
    for (ParticleSystem* system : systems) {
        _particleSystems.emplace_back(system);
        // With a start delay the systems must not play by themselves on enabling; one that didn't
        // before stays that way.
        system->playsOnEnable &= _startDelay <= 0;
    }
}

void DelayEffectTest::OnEnable() {
    // Timers from an earlier showing would otherwise play or stop the particles in the middle of
    // this one.
    StopSteps();
    if (_startDelay > 0) {
        Stop();
        FrameTimer::Start(*this, _startDelay, [this] { Play(); });
    }
    if (_closeDelay >= 0)
        FrameTimer::Start(*this, _closeDelay, [this] { Stop(); });
}

void DelayEffectTest::Play() {
    for (ParticleSystem* system : _particleSystems) {
        if (system)
            system->Play();
    }
}

void DelayEffectTest::Stop() {
    for (ParticleSystem* system : _particleSystems) {
        if (system)
            system->Stop();
    }
}
