#pragma once
#include "engine/core/Component.h"
#include "engine/core/Geometry.h"

// Flies over the machine to what has been won and strikes there.
class ButterflyHitController : public engine::Component {
    COMPONENT(ButterflyHitController, engine::Component)
public:
    void SetStartPosition(engine::Vec2 position); // from the middle of the scene
    engine::Vec2 StartPosition() const;           // where it waits, in the world
    engine::Step StartFly(engine::Vec2 destination);

private:
    engine::Ref<engine::Node> _flyEffect; // where it starts
    engine::Ref<engine::Node> _hitEffect;
    float _flyTime = 0.5f; // seconds
};
