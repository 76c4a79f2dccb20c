#pragma once
#include "engine/core/Component.h"
#include "engine/core/Geometry.h"

#include <cstdint>

namespace engine {
class Animator;
class Image;
class Text;
} // namespace engine

// A number on the board, with a ball once it has come.
class NewBingoBookGrid : public engine::Component {
    COMPONENT(NewBingoBookGrid, engine::Component)
public:
    void SetGrid(int number, bool collected);

private:
    engine::Ref<engine::Text> numberText;
    engine::Ref<engine::Image> _ballImage;
    engine::Ref<engine::Animator> _animator;
    bool _isCollected = false;
};

// A small card that shows a pattern.
class NewBingoPattern : public engine::Component {
    COMPONENT(NewBingoPattern, engine::Component)
public:
    void Show(const std::vector<int>& combination);

private:
    std::vector<engine::Ref<engine::Image>> _cells; // the first one, which the others are copies of
    engine::Color _onColor, _offColor;
};

// The board of all numbers, and the patterns that win on this card, shown in turn.
class NewBingoBook : public engine::Component {
    COMPONENT(NewBingoBook, engine::Component)
public:
    void UpdateGrids(const std::vector<std::uint8_t>& collectedBingoes);
    void UpdateCombinations(const std::vector<std::vector<int>>& combinations);
    const std::vector<std::vector<int>>& Combinations() const { return _combinations; }

    void ShowTips(); // all patterns at once
    void HideTips();
    bool IsShowingTips() const;

private:
    void OnDisplayCombinationAnimationEnd();

    engine::Ref<engine::Text> winTypeCountText;
    std::vector<engine::Ref<NewBingoBookGrid>> bookGrids; // the first one, which the others are copies of
    engine::Ref<NewBingoPattern> _displayingBingoes;
    engine::Ref<engine::Node> _tipsGob;
    std::vector<engine::Ref<NewBingoPattern>> _tipsPatterns; // the first one of these, too
    engine::Ref<engine::Animator> _animator;

    std::vector<std::vector<int>> _combinations; // cells of the card
    std::size_t _currentIndex = 0;
};
