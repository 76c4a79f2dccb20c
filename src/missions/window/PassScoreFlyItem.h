#pragma once
#include "engine/core/Component.h"
#include "engine/core/Geometry.h"

namespace engine {
class ParticleSystem;
} // namespace engine

// The star that a collected mission sends to the season.
class PassScoreFlyItem : public engine::Component {
    COMPONENT(PassScoreFlyItem, engine::Component)
public:
    engine::Step Fly(engine::Vec2 from, engine::Vec2 to); // world positions. Its trail fades after it

private:
    engine::Step Hop(float seconds);
    engine::Step Fade();

    engine::Ref<engine::ParticleSystem> particle;
    engine::Ref<engine::Node> starTransform, starImage; // the first hops, with all there is
    engine::StepHandle _fade;
};
