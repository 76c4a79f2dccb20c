#pragma once
#include "engine/core/Component.h"
#include "engine/core/Step.h"

#include <cstdint>

namespace engine {
class Animator;
class Node;
} // namespace engine

class BonusBetLabel;
struct CoreSymbol;

// The badge on a wild or a bonus bet of M81. It tells what the symbol pays, and locks it during respins.
class PuzzleDeluxeVagasDecorator : public engine::Component {
    COMPONENT(PuzzleDeluxeVagasDecorator, engine::Component)
public:
    void Init(std::uint64_t bet, const CoreSymbol& symbol); // not locked

    engine::Step PlayLock();
    void PlayPost(); // its turn to pay

private:
    engine::Ref<engine::Animator> _animator;
    engine::Ref<engine::Node> _bonusBet, _wild; // its two looks
    engine::Ref<BonusBetLabel> _label;
};
