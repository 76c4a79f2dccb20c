#pragma once
#include "engine/core/Component.h"

#include <vector>

namespace engine {
class ParticleSystem;
}

// Shows its node some seconds late, and hides it some seconds after it was first there.
class DelayEffect : public engine::Component {
    COMPONENT(DelayEffect, engine::Component)
public:
    void OnStart() override;

private:
    engine::Step SetActiveAfter(float seconds, bool isActive);

    float _startDelay = 1;   // seconds; 0 shows it at once
    float _closeDelay = -1;  // seconds; below 0 it stays
    engine::StepHost _steps; // which go on while the node is hidden
};

// The same for the particles below its node, each time it is shown; the node itself stays visible.
class DelayEffectTest : public engine::Component {
    COMPONENT(DelayEffectTest, engine::Component)
public:
    void OnCreate() override;
    void OnEnable() override;

private:
    void Play();
    void Stop();

    float _startDelay = 1, _closeDelay = -1; // as above
    std::vector<engine::Ref<engine::ParticleSystem>> _particleSystems;
};
