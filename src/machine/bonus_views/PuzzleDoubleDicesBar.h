#pragma once
#include "engine/core/Component.h"

#include <vector>

namespace engine {
class Animator;
class Text;
} // namespace engine

// What the sums of two dice pay. A cell stands for the two sums that are equally likely, the last one for
// seven.
class PuzzleDoubleDicesBar : public engine::Component {
    COMPONENT(PuzzleDoubleDicesBar, engine::Component)
public:
    void Init(const std::vector<int>& ratios); // by sum
    engine::Step Enter();
    void Search();            // lights run over the cells as long as the dice roll
    engine::Step BeforeWin(); // they stop, and all hold their breath
    void Win(int sum);

    void ShowEnd() {} // awaited

private:
    engine::Ref<engine::Animator> _animator;
    std::vector<engine::Ref<engine::Animator>> _cells;
    std::vector<engine::Ref<engine::Text>> _ratioTexts;
};
