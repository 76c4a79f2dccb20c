#pragma once
#include "engine/core/Component.h"

#include <cstdint>
#include <string>

namespace engine {
class ParticleSystem;
class Text;
} // namespace engine

// What a bonus game has brought so far: the bet, and by how much it will be multiplied.
class PuzzleTapBoxPlayBoard : public engine::Component {
    COMPONENT(PuzzleTapBoxPlayBoard, engine::Component)
public:
    void Begin(std::uint64_t bet);
    void Add(engine::Node& from, float total); // a light carries the prize from where it was found

private:
    engine::Step Fly(engine::Vec2 from, std::string total);

    engine::Ref<engine::Text> _betText, _ratioText;
    engine::Ref<engine::ParticleSystem> _ratioEffect;
    engine::Ref<engine::Node> _flyEffect;
    engine::StepHandle _flight;
};
