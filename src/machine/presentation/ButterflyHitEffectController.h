#pragma once
#include "engine/core/Component.h"

// A flash where butterflies wait for the wins of free spins.
class ButterflyHitEffectController : public engine::Component {
    COMPONENT(ButterflyHitEffectController, engine::Component)
public:
    void Show();

private:
    engine::Ref<engine::Node> _hitEffect;
    float _hitDelayTime = 1.5f; // seconds that it stays

    engine::StepHandle _hide;
};
