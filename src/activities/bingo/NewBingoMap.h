#pragma once
#include "engine/core/Component.h"
#include "engine/core/Enum.h"

namespace engine {
class Animator;
class Image;
class Text;
} // namespace engine

struct NewBingoUserData;

ENUM(NewBingoMapGridStateType, None, NotCollected, Collected, Wild)

// A cell of the card. A ball that has come lies on its number.
class NewBingoMapGrid : public engine::Component {
    COMPONENT(NewBingoMapGrid, engine::Component)
public:
    void SetGrid(int number, bool collected, bool showTreasure); // 0 is the free cell
    void ShowWin(bool wins);                                     // as a part of the finished pattern

private:
    engine::Ref<engine::Text> _numberText;
    engine::Ref<engine::Image> _ballImage;
    engine::Ref<engine::Node> _treasure, _winGob;
    engine::Ref<engine::Animator> _animator;
    NewBingoMapGridStateType _state = NewBingoMapGridStateType::None;
};

// The card.
class NewBingoMap : public engine::Component {
    COMPONENT(NewBingoMap, engine::Component)
public:
    void UpdateGrids(const NewBingoUserData& data);
    engine::Step ShowWin(std::vector<int> cells); // one after the other
    engine::Step Leave();                         // for the next card
    engine::Step Come();

private:
    std::vector<engine::Ref<NewBingoMapGrid>> mapGrids; // the first one, which the others are copies of
};
