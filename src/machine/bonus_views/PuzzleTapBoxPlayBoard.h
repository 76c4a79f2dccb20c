#pragma once
#include "engine/core/Component.h"

#include <cstdint>
#include <string>

namespace engine {
class ParticleSystem;
class Text;
} // namespace engine

// What a bonus game has brought so far, beside a number that belongs to it: the bet that the prizes will
// multiply, or how many more the player may look for.
class PuzzleTapBoxPlayBoard : public engine::Component {
    COMPONENT(PuzzleTapBoxPlayBoard, engine::Component)
public:
    void Begin(std::uint64_t beside);
    void SetBeside(std::uint64_t number);
    void Add(engine::Node& from, std::string total); // a light carries the prize from where it was found
    bool IsAdding() const { return _flight.IsRunning(); }

private:
    engine::Step Fly(engine::Vec2 from, std::string total);

    engine::Ref<engine::Text> _betText, _ratioText;
    engine::Ref<engine::ParticleSystem> _ratioEffect;
    engine::Ref<engine::Node> _flyEffect;
    engine::StepHandle _flight;
};
