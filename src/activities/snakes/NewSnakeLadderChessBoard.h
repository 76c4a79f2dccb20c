#pragma once
#include "activities/props/PropsActivityController.h"
#include "activities/snakes/rules/NewSnakeLadderActivity.h"
#include "tables/AudioType.h"

#include <map>

namespace engine {
class Image;
class ScrollView;
class Text;
class TouchGroup;
} // namespace engine

class NewSnakeLadderChess;
class NewSnakeLadderControlPoint;
class NewSnakeLadderDice;
class NewSnakeLadderLadder;
class NewSnakeLadderSnake;
class PropsMissionTag;
class PropsPropTag;

// One cell: its number and a stone in the colour of the board.
class NewSnakeLadderChessCellView : public engine::Component {
    COMPONENT(NewSnakeLadderChessCellView, engine::Component)
public:
    void SetText(int index, engine::Color color);
    void SetSprite(const std::string& sprite, engine::Color color);

private:
    engine::Ref<engine::Text> indexText;
    engine::Ref<engine::Image> img;
};

// The board of snakes and ladders, drawn from the board's text. A roll is booked before the die falls; until
// the piece has arrived nothing else on the board changes, whatever happens to the player's record meanwhile.
//
// Cells begin at the bottom on the right, and the rows run left and right in turn. Whatever lies on the board
// is placed from its lower right corner.
class NewSnakeLadderChessBoard : public PropsPopWindow {
    COMPONENT(NewSnakeLadderChessBoard, PropsPopWindow)
public:
    void Show() override;
    void Hide() override;
    void Close() override; // not while the piece moves
    void OnFrame() override;

    bool CanRoll() const { return !_isMoving; }
    void OnRollNormalDiceClick();
    void OnRollSuperDiceClick();

private:
    const NewSnakeLadderActivity& Activity() const;
    engine::Step ShowTutorialReward();

    // --- layout
    void InitChessBoard(const NewSnakeLadderLevelConfig& board);
    void TryRefreshViewLayout(); // once nothing moves
    void SetTexts();
    void HideMaskedCells();
    void AdjustChessToCenter(); // the view follows the piece
    engine::Vec2 GetPosition(int cellIndex) const;
    engine::Node* Place(const engine::Node& part, engine::Node& layer, int cellIndex) const; // a copy of it

    // --- moves
    void Lock(bool isMoving);
    engine::Step Roll(bool isSuper);
    std::vector<engine::Vec2> GetSlide(int head, int tail) const;
    void OnChessMoveFinished(const NewSnakeLadderDiceResult& result);
    void OnPropStateChange(PropType type, PropStateChangeType change, int seconds);

    // What the board is made of: hidden, to be copied.
    engine::Ref<NewSnakeLadderChessCellView> _cell;
    engine::Ref<NewSnakeLadderSnake> _snake;
    engine::Ref<NewSnakeLadderLadder> _ladder;
    engine::Ref<engine::Node> _package, _finalPackage;

    engine::Ref<engine::ScrollView> _scroller;
    engine::Ref<NewSnakeLadderChess> _chess;
    engine::Ref<engine::Node> _cellRoot, _packageRoot, _skipRoot, _snakeRoot; // layers, from below
    std::vector<int> _padding{0, 0, 0, 0};                                    // left, right, top, bottom
    engine::Vec2 _spacing, _cellSize;
    int _cellsPerRow = 10;

    // Looks. A cell's code is two digits from 11 on: a colour, then a sprite.
    std::vector<std::string> _cellSprites, _backgroundSprites;
    std::vector<engine::Color> _cellColors;
    engine::Ref<engine::Image> _backgroundImg;

    engine::Ref<NewSnakeLadderDice> _dice;
    engine::Ref<engine::TouchGroup> _buttons; // everything that one can press
    engine::Ref<engine::Text> _levelText, _levelPrizeText, _diceText, _superdiceText;
    engine::Ref<engine::Node> _supediceGob; // only with super dice
    engine::Ref<engine::Node> _tutorialRewardGob;
    engine::Ref<PropsMissionTag> _missionTag;
    engine::Ref<PropsPropTag> _propTag;
    AudioType _rollDiceAudio = AudioType::Snakeladder_RollDice;

    const NewSnakeLadderLevelConfig* _board = nullptr;              // that is drawn
    std::vector<engine::Ref<engine::Node>> _cells;                  // in their order
    std::map<int, engine::Ref<NewSnakeLadderControlPoint>> _snakes; // by the cell of the head
    bool _isMoving = false;
    std::optional<PropsReward> _afterMoving; // the tip that has waited
};
