#pragma once
#include "engine/core/Component.h"

#include <string>
#include <vector>

namespace engine {
class Animator;
} // namespace engine

class DiceCube;

// The dice of the paid game on their table, one or two. They wait with a six on top, jump up and fall: which
// faces they show is settled while they are in the air.
class DiceControler : public engine::Component {
    COMPONENT(DiceControler, engine::Component)
public:
    void Wait(int diceCount);
    void ShowDice(int diceCount); // the second one comes or goes
    engine::Step Play(int total, int diceCount);

    // Called by the clips.
    void OnInTheAir() {} // awaited
    void OnLieStill() {} // awaited

private:
    engine::Ref<engine::Animator> PlayDiceAnimator;
    std::vector<engine::Ref<DiceCube>> Dices;
};
