#pragma once
#include "engine/core/Component.h"

namespace engine {
class Node;
} // namespace engine

struct NumberChangeEvent;

// Coins of every win fly to the player's credits, more of them the more it is. Those of a big win wait until
// its banner has counted.
class WinCoins : public engine::Component {
    COMPONENT(WinCoins, engine::Component)
public:
    void OnCreate() override;

    engine::Ref<engine::Node> to; // the coin beside the credits

private:
    void OnNumberChange(const NumberChangeEvent& event);
    engine::Step Fly(int count, float delay);
    engine::Step FlyOne();
    engine::Step Bump();

    engine::Ref<engine::Node> _from;
    engine::StepHandle _bump;
};
