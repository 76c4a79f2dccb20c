#pragma once
#include "engine/core/Component.h"

#include <string>

namespace engine {
class Animator;
} // namespace engine

class DiceCube;

// One die of a throw. It waits on the player's side of the table, on the left or on the right ("Ready1",
// "Ready2"). Its animator has a clip for each way to fly, "Throw1" to "Throw6"; the face that was drawn comes
// to lie on top in each of them.
class PuzzleDice : public engine::Component {
    COMPONENT(PuzzleDice, engine::Component)
public:
    void Wait(int side);                               // from 1
    engine::Step Roll(int face, int way, bool isSlow); // slow: the last turn takes its time
    engine::Step Collect(engine::Vec2 place);          // in the world
    void Burn(bool isBurning);

    // Called by the clips.
    void OnLastTurn();
    void RollEnd() {} // awaited

private:
    void Show(int face, const std::string& clip);

    engine::Ref<engine::Animator> _animator;
    engine::Ref<DiceCube> _dice;
    engine::Ref<engine::Node> _shadow, _fire;
    float _collectTime = 0.6f; // seconds
    float _finalScale = 0.4f;
    bool _isSlow = false;
};
