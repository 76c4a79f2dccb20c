#pragma once
#include "engine/core/Component.h"

namespace engine {
class Text;
} // namespace engine

// Beside the counter of free spins: by how much the next win is multiplied.
class MultiplierFreeSpinController : public engine::Component {
    COMPONENT(MultiplierFreeSpinController, engine::Component)
public:
    void SetMultiplier(float multiplier);

private:
    engine::Ref<engine::Text> _multiplier;
    engine::Ref<engine::Node> _effect; // when it has grown
};
