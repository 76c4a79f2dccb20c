#pragma once
#include "engine/core/Component.h"
#include "engine/core/Geometry.h"

namespace engine {
class Animator;
} // namespace engine

class DiceCube;

// The die that rolls over the board and goes again. The super die is of gold.
class NewSnakeLadderDice : public engine::Component {
    COMPONENT(NewSnakeLadderDice, engine::Component)
public:
    engine::Step Roll(int number, bool isGold);

    void OnAnimEnd() {} // called by the clip, and awaited

private:
    engine::Ref<engine::Animator> _animator;
    engine::Ref<DiceCube> _dice;
    engine::Ref<engine::Node> _goldLight;
    engine::Color _goldColor;
};
