/*
 * Lays out the current board and plays each roll on it. Show builds the view and subscribes to the
 * activity; a dice button starts Roll, which locks the window, has the activity book the roll and
 * then animates die and piece from the result it got back. While _isMoving is set
 * TryRefreshViewLayout does nothing, so the record may run ahead of the screen.
 * OnChessMoveFinished brings the two together again or, after a passed level, turns back. Cells,
 * parts and piece all get their places from GetPosition.
 */
#include "activities/snakes/NewSnakeLadderChessBoard.h"

#include "activities/props/PropsActivityController.h"
#include "activities/props/PropsMissionTag.h"
#include "activities/props/PropsPropTag.h"
#include "activities/snakes/NewSnakeLadderChess.h"
#include "activities/snakes/NewSnakeLadderDice.h"
#include "activities/snakes/NewSnakeLadderLadder.h"
#include "activities/snakes/NewSnakeLadderSnake.h"
#include "engine/core/Node.h"
#include "engine/view/Image.h"
#include "engine/view/Text.h"
#include "engine/widgets/ScrollView.h"
#include "ui/audio/AudioManager.h"
#include "utility/RandomUtility.h"
#include "utility/StringUtility.h"

using namespace engine;

COMPONENT_TYPE(NewSnakeLadderChessCellView, FIELD(indexText), FIELD(img))
COMPONENT_TYPE(
    NewSnakeLadderChessBoard,
    FIELD(_cell),
    FIELD(_snake),
    FIELD(_ladder),
    FIELD(_package),
    FIELD(_finalPackage),
    FIELD(_scroller),
    FIELD(_cellRoot),
    FIELD(_packageRoot),
    FIELD(_skipRoot),
    FIELD(_snakeRoot),
    FIELD(_chess),
    FIELD(_padding),
    FIELD(_spacing),
    FIELD(_cellSize),
    FIELD(_cellsPerRow),
    FIELD(_cellSprites),
    FIELD(_backgroundSprites),
    FIELD(_cellColors),
    FIELD(_backgroundImg),
    FIELD(_dice),
    FIELD(_buttons),
    FIELD(_levelText),
    FIELD(_levelPrizeText),
    FIELD(_diceText),
    FIELD(_superdiceText),
    FIELD(_supediceGob),
    FIELD(_tutorialRewardGob),
    FIELD(_missionTag),
    FIELD(_propTag),
    FIELD(_rollDiceAudio),
    OPERATION(OnRollNormalDiceClick),
    OPERATION(OnRollSuperDiceClick))

namespace {

// When a roll ends the board, the die shows a random number from the steps needed up to this one:
// 4 needed steps may appear as 4, 5 or 6.
constexpr int kSides = 6;
constexpr float kTutorialSeconds = 3;

} // namespace

void NewSnakeLadderChessCellView::SetText(int index, Color color) {
    indexText->text = std::to_string(index);
    indexText->color = color;
}

void NewSnakeLadderChessCellView::SetSprite(const std::string& sprite, Color color) {
    img->sprite = sprite;
    img->color = color;
}

// --- the window

void NewSnakeLadderChessBoard::Show() {
    PropsPopWindow::Show();
    auto* activity = dynamic_cast<NewSnakeLadderActivity*>(&*_context);
    if (!activity) // testers may open any window at any time
        return Close();
    TryRefreshViewLayout();
    // Needs the layout first, because it reads the place that TryRefreshViewLayout gives the
    // piece.
    AdjustChessToCenter();
    activity->onPathPlanned.Add(this, &NewSnakeLadderChessBoard::TryRefreshViewLayout);
    activity->onActivityUserDataChange.Add(this, &NewSnakeLadderChessBoard::TryRefreshViewLayout);
    activity->onPropStateChange.Add(this, &NewSnakeLadderChessBoard::OnPropStateChange);
    _scroller->scrolled.Add(this, &NewSnakeLadderChessBoard::HideMaskedCells);
    activity->SetAtBoard(true);
    activity->TryUseBoardProp(); // which has waited for a board
    // The call clears its own flag, so the reward is shown for one opening of the window and not
    // again.
    if (activity->TryGetTutorialReward())
        Start(ShowTutorialReward());
}

void NewSnakeLadderChessBoard::Hide() {
    if (_context)
        _context->SetAtBoard(false);
    PropsPopWindow::Hide();
}

void NewSnakeLadderChessBoard::Close() {
    if (!_isMoving)
        PropsPopWindow::Close();
}

Step NewSnakeLadderChessBoard::ShowTutorialReward() {
    _tutorialRewardGob->SetActive(true);
    co_await Seconds(kTutorialSeconds);
    // Roll may have hidden it earlier; hiding it twice does no harm.
    _tutorialRewardGob->SetActive(false);
}

const NewSnakeLadderActivity& NewSnakeLadderChessBoard::Activity() const {
    // The cast is unchecked: Show has already closed the window for any other kind of activity.
    return static_cast<const NewSnakeLadderActivity&>(*_context);
}

// --- layout

void NewSnakeLadderChessBoard::InitChessBoard(const NewSnakeLadderLevelConfig& board) {
    // Only the address is kept, and TryRefreshViewLayout compares it to tell whether another board
    // has to be drawn. The config must therefore outlive the drawing.
    _board = &board;
    _cells.clear();
    _snakes.clear();
    for (Node* layer : {_cellRoot.Get(), _packageRoot.Get(), _skipRoot.Get(), _snakeRoot.Get()}) {
        for (Node* part : layer->Children())
            part->Destroy();
    }
    // Rounds up, so that a row that is only partly filled counts too: with 10 cells per row, 95
    // cells need (95 + 9) / 10 = 10 rows.
    const int rows = (board.Destination() + _cellsPerRow - 1) / _cellsPerRow;
    const Vec2 count{static_cast<float>(_cellsPerRow), static_cast<float>(rows)};
    const Vec2 padding{
        static_cast<float>(_padding[0] + _padding[1]), static_cast<float>(_padding[2] + _padding[3])};
    _scroller->Content().SetSize(_cellSize * count + _spacing * (count - Vec2{1, 1}) + padding);
    // A negative code turns into a huge unsigned number and fails the check as well; the old
    // background then stays.
    if (const auto code = static_cast<std::size_t>(board.background_img_code);
        code < _backgroundSprites.size())
        _backgroundImg->sprite = _backgroundSprites[code];

    for (const auto& data : board.cell_datas) {
        const int index = data.cell_index;
        Node* cell = Place(_cell->GetNode(), *_cellRoot, index);
        _cells.emplace_back(cell);
        auto* view = cell->Get<NewSnakeLadderChessCellView>();
        view->SetText(index, index % 2 == 0 ? board.even_number_color : board.odd_number_color);
        // Code 23 gives colour 1 and sprite 2, counted from zero. A code with a digit 0, such as
        // 20, gives -1, which as an unsigned number is out of range, so the cell keeps the look of
        // its template.
        const auto color = static_cast<std::size_t>(data.img_code / 10 - 1);
        const auto sprite = static_cast<std::size_t>(data.img_code % 10 - 1);
        if (color < _cellColors.size() && sprite < _cellSprites.size())
            view->SetSprite(_cellSprites[sprite], _cellColors[color]);

        if (index == board.Destination())
            Place(*_finalPackage, *_packageRoot, index);
        else if (data.cell_level >= 1)
            Place(*_package, *_packageRoot, index);

        // A snake is drawn from its tail, the cell it leads to, and a ladder from its foot, the
        // cell it starts on. That is why the two ends change places in the calls below.
        const Vec2 here = GetPosition(index), there = GetPosition(data.skip_to);
        if (data.IsSnake()) {
            Node* snake = Place(_snake->GetNode(), *_snakeRoot, index);
            _snakes[index] = &snake->Get<NewSnakeLadderSnake>()->SetSnake(there, here);
        } else if (data.IsLadder()) {
            Node* ladder = Place(_ladder->GetNode(), *_skipRoot, index);
            ladder->Get<NewSnakeLadderLadder>()->SetLadder(here, there);
        }
    }
}

Node* NewSnakeLadderChessBoard::Place(const Node& part, Node& layer, int cellIndex) const {
    Node* copy = part.Clone(&layer);
    const Vec2 place = GetPosition(cellIndex);
    copy->SetPosition({place.x, place.y, 0});
    copy->SetActive(true);
    return copy;
}

// A cell's centre.
Vec2 NewSnakeLadderChessBoard::GetPosition(int cellIndex) const {
    // With 10 cells per row, cell 10 has row 0 and column 9. Cell 11 has row 1 and along 0, which
    // is turned into column 9 too, so it lies right above cell 10 and the piece moves straight up.
    const int row = (cellIndex - 1) / _cellsPerRow, along = (cellIndex - 1) % _cellsPerRow;
    const int column = row % 2 == 0 ? along : _cellsPerRow - 1 - along; // from the right
    const Vec2 step = _cellSize + _spacing;
    // x is negative because columns are counted leftwards from the right edge, while y grows
    // upwards from the bottom.
    return {
        -(static_cast<float>(_padding[1]) + step.x * static_cast<float>(column) + _cellSize.x / 2),
        static_cast<float>(_padding[3]) + step.y * static_cast<float>(row) + _cellSize.y / 2};
}

void NewSnakeLadderChessBoard::TryRefreshViewLayout() {
    if (_isMoving || !GetNode().IsActive()) // or it is on its way out
        return;
    const NewSnakeLadderActivity& activity = Activity();
    // Rebuilding destroys and clones every part, so it is done only when the level has led to
    // another board; otherwise just the piece, the snakes' layer and the texts are brought up to
    // date.
    if (const auto& board = activity.Config().GetLevelData(activity.UserData().Level); &board != _board)
        InitChessBoard(board);
    // Matches the rules: a path planned during the board prop ignores snakes.
    _snakeRoot->SetActive(!activity.IsDuringBoardProp());
    const Vec2 place = GetPosition(static_cast<int>(activity.UserData().ChessPlace));
    _chess->GetNode().SetPosition({place.x, place.y, 0});
    SetTexts();
    // The exchange empties _afterMoving, so a tip that has waited is shown once.
    if (const auto tip = std::exchange(_afterMoving, std::nullopt))
        _controller->TryPopRewardTips(*tip);
}

void NewSnakeLadderChessBoard::SetTexts() {
    const NewSnakeLadderUserData& record = Activity().UserData();
    // The level within the cycle counts from zero.
    _levelText->text = "BOARD " + std::to_string(Activity().GetLevelInCycle() + 1);
    _levelPrizeText->text =
        StringUtility::FormatNumberStringWithComma(Activity().GetLevelPrize(record.Level));
    _diceText->text = std::to_string(record.DiceNum);
    _superdiceText->text = std::to_string(record.PropBValue);
    _supediceGob->SetActive(record.PropBValue > 0);
    _missionTag->UpdateView(*_controller);
    _propTag->UpdateView(*_controller);
}

void NewSnakeLadderChessBoard::HideMaskedCells() {
    const Node& window = *_scroller->Content().Parent();
    const Rect seen = window.LocalRect();
    for (Node* cell : _cells) {
        // Cells scroll with the content, so their places are brought into the space of the window
        // first. The margin of one cell height keeps a cell until it is wholly out of sight: with
        // a view from 0 to 1000 and cells 100 high, centres between -100 and 1100 stay.
        const float y = window.ToWorld().ApplyInverse(cell->WorldPosition()).y;
        cell->SetActive(y > seen.min.y - _cellSize.y && y < seen.max.y + _cellSize.y);
    }
}

void NewSnakeLadderChessBoard::AdjustChessToCenter() {
    const Node& board = _scroller->Content();
    // The piece's y is measured from the lower edge of the content. On content 2000 high, a piece
    // at 1000 gives 0 and one at 300 gives 700.
    _scroller->GlideTo({0, board.Size().y / 2 - _chess->GetNode().GetPlace().position.y});
}

void NewSnakeLadderChessBoard::OnFrame() {
    if (_isMoving)
        AdjustChessToCenter();
}

// --- moves

void NewSnakeLadderChessBoard::OnRollNormalDiceClick() {
    if (Activity().UserData().DiceNum > 0) {
        Start(Roll(/*isSuper=*/false));
        return;
    }
    // Taken before TurnBack, as the controller is still needed once this window has been left.
    PropsActivityController& controller = *_controller;
    TurnBack();
    controller.TryPopPropStore(/*hasDice=*/false);
}

void NewSnakeLadderChessBoard::OnRollSuperDiceClick() {
    if (Activity().UserData().PropBValue > 0)
        Start(Roll(/*isSuper=*/true));
}

void NewSnakeLadderChessBoard::Lock(bool isMoving) {
    // Both are needed: the flag holds back refreshing and closing, the touch group holds back the
    // buttons.
    _isMoving = isMoving;
    _buttons->takesTouches = !isMoving;
}

Step NewSnakeLadderChessBoard::Roll(bool isSuper) {
    Lock(true);
    _tutorialRewardGob->SetActive(false); // it would cover the die
    auto& activity = static_cast<NewSnakeLadderActivity&>(*_context);
    const NewSnakeLadderUserData& record = activity.UserData();
    // Written from the old count before the roll is booked. Afterwards the record may already hold
    // dice won on the cell that the piece has yet to reach, and showing them would give the prize
    // away.
    if (isSuper)
        _superdiceText->text = std::to_string(record.PropBValue - 1);
    else
        _diceText->text = std::to_string(record.DiceNum - 1);
    // The result is there because the click handlers have checked the counts. The lock has to be
    // set by now: booking can plan a new path and raise onPathPlanned, which would move the piece
    // at once.
    const NewSnakeLadderDiceResult result = isSuper ? *activity.TryUseSuperDice() : *activity.MoveChess();

    // The last cell may need fewer pips than were rolled.
    const int pips = result.passLevel
        ? RandomUtility::RandomRangeWithoutRandomGenerator(result.diceResult, kSides + 1)
        : result.diceResult;
    AudioManager::PlaySound(_rollDiceAudio, /*loop=*/false, 1);
    co_await _dice->Roll(pips, isSuper);

    // After a snake or ladder the path ends with the cell it leads to, which isn't hopped to. From
    // cell 3 a roll of 4 onto a ladder to 20 gives 4, 5, 6, 7, 20, so there are 4 hops and then a
    // climb.
    const bool isSkipping = result.snake || result.ladder;
    const std::size_t hops = result.path.size() - (isSkipping ? 1 : 0);
    for (std::size_t i = 0; i < hops; ++i)
        co_await _chess->Hop(GetPosition(result.path[i]));
    if (result.ladder)
        co_await _chess->Climb(GetPosition(result.chessPlace));
    if (result.snake) {
        std::vector<Vec2> slide = GetSlide(result.path[hops - 1], result.chessPlace);
        co_await _chess->Slide(std::move(slide));
    }
    // Must come before OnChessMoveFinished, whose refresh would otherwise return without doing
    // anything.
    Lock(false);
    OnChessMoveFinished(result);
}

// The snake may be stretched, turned and mirrored, and its curve with it.
std::vector<Vec2> NewSnakeLadderChessBoard::GetSlide(int head, int tail) const {
    // Throws if no snake has its head on this cell. InitChessBoard fills the map, and the board
    // isn't rebuilt while the piece moves.
    const NewSnakeLadderControlPoint& body = *_snakes.at(head);
    std::vector<Vec2> curve = body.Curve();
    // From the space of the body through the world into that of the snakes' layer, in which
    // GetPosition counts.
    for (Vec2& point : curve)
        point = _snakeRoot->ToWorld().ApplyInverse(body.GetNode().ToWorld().Apply(point));
    // Ends exactly on the cell's centre, where the next hop begins, whatever rounding the
    // transforms left.
    curve.back() = GetPosition(tail);
    return curve;
}

void NewSnakeLadderChessBoard::OnChessMoveFinished(const NewSnakeLadderDiceResult& result) {
    PropsActivityController& controller = *_controller;
    if (result.addDice > 0)
        controller.TryPopRewardTips({.type = PropsRewardType::Dice, .dice = result.addDice});
    if (result.addCredits > 0)
        controller.TryPopRewardTips({.type = PropsRewardType::Credits, .credits = result.addCredits});
    // The store opens only while the board goes on; after a passed level the prize takes its place
    // and popStore is ignored.
    if (!result.passLevel) {
        if (result.popStore)
            controller.TryPopPropStore(/*hasDice=*/false);
        return TryRefreshViewLayout();
    }
    controller.TryPopLevelPrize(
        result.level, result.passLevelReward, result.passCycle, result.passCycleReward);
    TurnBack();
}

void NewSnakeLadderChessBoard::OnPropStateChange(PropType type, PropStateChangeType change, int seconds) {
    if (type != PropType::BoardProp)
        return;
    // Kept first and shown by the refresh: at once when nothing moves, otherwise after the move. A
    // second change in the meantime replaces the first.
    _afterMoving = {.type = PropsRewardType::BoardProp, .change = change, .seconds = seconds};
    TryRefreshViewLayout();
}
