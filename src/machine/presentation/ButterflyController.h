#pragma once
#include "engine/core/Component.h"

#include <vector>

// On the win effect of a symbol: a butterfly rises from it to where it waits for the wins of free spins.
class ButterflyController : public engine::Component {
    COMPONENT(ButterflyController, engine::Component)
public:
    void OnEnable() override;

private:
    std::vector<engine::Ref<engine::Node>> _butterflyUpEffects; // by reel; none rises from further ones
    float _flyingTime = 1.5f;                                   // seconds
    float _startDelayMin = 0, _startDelayMax = 0.15f;
};
