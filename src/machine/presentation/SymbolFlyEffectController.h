#pragma once
#include "engine/core/Component.h"
#include "engine/core/Geometry.h"

#include <vector>

// Lies where the counter of free spins appears: what has won them sends an effect there.
class SymbolFlyEffectController : public engine::Component {
    COMPONENT(SymbolFlyEffectController, engine::Component)
public:
    engine::Step PlayFlyEffect(std::vector<engine::Vec2> symbols); // places in the world

private:
    engine::Step Fly(engine::Ref<engine::Node> effect, engine::Vec2 start);

    std::vector<engine::Node*> _flyEffects; // made when first needed
};
