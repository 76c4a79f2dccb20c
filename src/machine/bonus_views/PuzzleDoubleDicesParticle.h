#pragma once
#include "engine/core/Component.h"

#include <vector>

namespace engine {
class ParticleSystem;
} // namespace engine

// Flames that grow with the number of throws: first at the title, then around the table, where they come
// nearer.
class PuzzleDoubleDicesParticle : public engine::Component {
    COMPONENT(PuzzleDoubleDicesParticle, engine::Component)
public:
    void UpdateParticle(int rolls);
    // Do the dice burn, too?
    bool ShowShowDiceFire(int rolls) const { return rolls >= _titleParticlePlayTimes; }

private:
    engine::Ref<engine::Node> _titleFireObject, _tableFireObject;
    std::vector<engine::Ref<engine::ParticleSystem>> _circleFireParticles; // on the table, around its middle
    int _titleParticlePlayTimes = 4, _tableParticlePlayTimes = 7, _maxRollTimes = 20; // throws
    engine::Vec2 _flameSize{60, 110};                                                 // at first
};
