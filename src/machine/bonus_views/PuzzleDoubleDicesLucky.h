#pragma once
#include "engine/core/Component.h"

namespace engine {
class Animator;
class Text;
} // namespace engine

// The banner that announces each throw, and the seven that ends the game.
class PuzzleDoubleDicesLucky : public engine::Component {
    COMPONENT(PuzzleDoubleDicesLucky, engine::Component)
public:
    engine::Step PlayPrepare(int roll); // from 1
    void PlayStartRoll();               // it goes
    engine::Step PlaySevenOut();

    void ShowEnd() {} // awaited

private:
    engine::Ref<engine::Animator> _animator;
    engine::Ref<engine::Text> _numberText;
    engine::Ref<engine::Node> _smallTitleEffect, _bigTitleEffect; // behind it; the big one in long games
};
