#pragma once
#include "engine/core/Component.h"
#include "engine/core/Geometry.h"

// Flies over the machine to what has been won and strikes there.
class ButterflyHitController : public engine::Component {
    COMPONENT(ButterflyHitController, engine::Component)
public:
    engine::Step StartFly(engine::Vec2 destination); // in the world

private:
    engine::Ref<engine::Node> _flyEffect; // where it starts
    engine::Ref<engine::Node> _hitEffect;
    float _flyTime = 0.5f; // seconds
};
