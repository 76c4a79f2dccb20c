/*
 * Rolls dice on the real board window and checks that the piece on the screen agrees with the
 * record in NewSnakeLadderActivity. The fixture opens the lobby and clears it of windows; Begin
 * then writes a position into the record before it opens the board, since the view is built from
 * there. A test presses a roll button, plays time in small steps while the board refuses touches,
 * and compares world positions once the piece rests. Other tests change the event in the middle of
 * a move, by a purchase or by closing it.
 */
#include "activities/snakes/NewSnakeLadderActivityController.h"
#include "activities/snakes/NewSnakeLadderSnake.h"
#include "activities/snakes/rules/NewSnakeLadderActivity.h"
#include "config/IAPCatalogConfig.h"
#include "engine/core/Node.h"
#include "engine/core/World.h"
#include "engine/view/Text.h"
#include "engine/view/TouchTarget.h"
#include "events/AccountEvents.h"
#include "framework/UIUtility.h"
#include "tests/PopViews.h"
#include "tests/activities/PropsEvent.h"
#include "ui/windows/WindowManager.h"
#include "userdata/IAPData.h"

#include <gtest/gtest.h>

#include <cmath>

using namespace engine;

namespace {

constexpr int kSuperDice = 6;

float Distance(Vec2 a, Vec2 b) {
    return std::hypot(a.x - b.x, a.y - b.y);
}

// The board in a lobby where nothing else is open.
struct SnakeBoard : testing::Test, PropsEvent<NewSnakeLadderActivity> {
    // Init comes after the lobby has opened, and what pops up by then is cleared away, so that
    // taps reach the board. The tutorial reward is taken here, before a test rolls, and 200 dice
    // are plenty for the boards played below.
    SnakeBoard() : PropsEvent(ActivityType::NewSnakeLadder, "snakes1") {
        BringPopViews(world);
        world.scenes.Open("MainMapNew");
        Play(0.5);
        NewSnakeLadderActivityController::Instance().Init();
        Play(0.5);
        WindowManager::Instance().ClearAllWindows();
        event->TryGetTutorialReward();
        event->AddDice(200);
    }

    // The player stands there with super dice on a board that is new to him.
    void Begin(int level, int cell) {
        // The rest of the record stays as it is, which lets a test set the dice to 0 before it
        // calls this.
        NewSnakeLadderUserData data = event->UserData();
        data.Level = level;
        data.ChessPlace = static_cast<std::uint32_t>(cell);
        data.PropBValue = 10;
        event->ReplaceUserData(data);
        NewSnakeLadderActivityController::Instance().OpenBoard();
        Play(0.5);
    }
    // Gives null when the board is closed; the tests use that to see that it has gone.
    Node* Find(const std::string& part) const { return UIUtility::FindObj("Active_ChessBoard/Frame" + part); }
    void Press(const char* button) {
        // A tip would lie over the button and take the tap.
        if (Node* tip = UIUtility::FindObj("Active_RewardTips")) // of the last move
            tip->Get<PropsPopWindow>()->CloseWithEvent();
        Play(0.3);
        Tap(button);
    }
    // The board refuses touches for as long as a move lasts. A closed board counts as resting, so
    // WaitForPiece also ends when a move finishes the level and the window goes away.
    bool IsMoving() const {
        const Node* frame = Find("");
        return frame && !frame->Get<TouchGroup>()->takesTouches;
    }

    // Where the player sees the number of a cell.
    Vec2 PlaceOf(int cell) const {
        for (Node* view : Find("/View/Board/Cells")->Children()) {
            if (view->GetBelow<Text>()->text == std::to_string(cell))
                return view->WorldPosition();
        }
        ADD_FAILURE() << "there is no cell " << cell;
        return {};
    }
    Vec2 Piece() const { return Find("/View/Board/Chess")->WorldPosition(); }
    void WaitForPiece() {
        while (IsMoving())
            Play(0.05, 0.05);
    }
    const NewSnakeLadderControlPoint* BodyAt(Vec2 head) const {
        std::vector<NewSnakeLadderControlPoint*> bodies;
        Find("/View/Board/Snakes")->GetAllBelow(bodies);
        // The head of a snake is the point at x = 0 and full height of its node. It is carried to
        // world coordinates, as the node may be stretched, turned or mirrored, and has to lie
        // within one unit of the cell. Inactive nodes are passed over.
        const auto found = std::ranges::find_if(bodies, [head](const auto* body) {
            const Node& node = body->GetNode();
            return node.IsActive() && Distance(node.ToWorld().Apply({0, node.Size().y}), head) < 1;
        });
        return found == bodies.end() ? nullptr : *found;
    }
    // Measures to the nearest control point and not to the curve between two of them, so a piece
    // that slides perfectly still shows some distance.
    float DistanceFrom(const NewSnakeLadderControlPoint& body) const {
        float least = 1e6f;
        for (const Vec2 point : body.points)
            least = std::min(least, Distance(Piece(), body.GetNode().ToWorld().Apply(point)));
        return least;
    }
    void ExpectPieceInPlace() const {
        EXPECT_LT(Distance(Piece(), PlaceOf(static_cast<int>(event->UserData().ChessPlace))), 1)
            << "board " << event->UserData().Level << ", cell " << event->UserData().ChessPlace;
    }
};

TEST_F(SnakeBoard, LeadsThePieceToItsCellAndAwayFromABoardThatIsOver) {
    for (int level = 0; level < event->Config().LevelCount; ++level) {
        Begin(level, 1);
        ExpectPieceInPlace();
        while (event->UserData().Level == level) {
            Press("Frame/Roll");
            WaitForPiece();
            // After the last roll of a board the record already speaks of the next one, while the
            // view still shows the old one.
            if (event->UserData().Level == level)
                ExpectPieceInPlace();
        }
        Play(0.5);
        EXPECT_FALSE(Find("/Roll"));
    }
}

// A snake is stretched, turned and often mirrored.
TEST_F(SnakeBoard, LetsThePieceSlideDownTheBodiesOfAllSnakes) {
    for (int level = 0; level < event->Config().LevelCount; level += 2) {
        const NewSnakeLadderLevelConfig& board = event->Config().GetLevelData(level);
        for (const auto& cell : board.cell_datas) {
            if (!cell.IsSnake() || cell.cell_index <= kSuperDice)
                continue;
            // Six cells before the head, so that a super dice lands right on it: for a snake on
            // cell 20 the piece starts on 14. Heads up to cell 6 are skipped above, as their start
            // would be cell 0 or less.
            Begin(level, cell.cell_index - kSuperDice);
            const NewSnakeLadderControlPoint* body = BodyAt(PlaceOf(cell.cell_index));
            ASSERT_TRUE(body);
            Press("RollSuper");
            std::vector<float> distances; // of the piece from the body
            while (IsMoving()) {
                distances.push_back(DistanceFrom(*body));
                Play(0.05, 0.05);
            }
            // Needed for last(38) below, which must not ask for more samples than there are.
            ASSERT_GT(distances.size(), 38);
            // At 0.05 seconds a step these samples cover the last 1.9 seconds of the move, so the
            // walk to the head and the very start of the slide are left out.
            const auto slide = std::span(distances).last(38); // of two seconds
            EXPECT_LT(std::ranges::max(slide), 60) << "board " << level << ", cell " << cell.cell_index;
            ExpectPieceInPlace();
        }
    }
}

TEST_F(SnakeBoard, StaysAsItIsUntilThePieceHasArrived) {
    const auto& cells = event->Config().GetLevelData(0).cell_datas;
    const auto snake = std::ranges::find_if(
        cells, [](const auto& cell) { return cell.IsSnake() && cell.cell_index > kSuperDice; });
    Begin(0, snake->cell_index - kSuperDice);
    Press("RollSuper");
    // One second brings the piece on its way, but not yet to its cell.
    Play(1);
    IAPData purchase;
    purchase.LocalItemId = event->GetCurrentPropData(PropType::BoardProp)->iap->ID;
    NewSnakeLadderActivity::Grant(*event->GetCurrentPropData(PropType::BoardProp)->iap, purchase);
    ASSERT_TRUE(event->IsDuringBoardProp());
    // The prop already works in the rules, yet this move was decided before it. The snakes
    // therefore stay in view until the piece has slid down to skip_to, and vanish after that.
    ASSERT_TRUE(IsMoving());
    EXPECT_TRUE(Find("/View/Board/Snakes")->IsActive());
    WaitForPiece();
    ExpectPieceInPlace();
    EXPECT_EQ(event->UserData().ChessPlace, static_cast<std::uint32_t>(snake->skip_to));
    EXPECT_FALSE(Find("/View/Board/Snakes")->IsActive());
}

TEST_F(SnakeBoard, LeadsPlayersWithoutDiceToTheStoreAndThenToTheirLevels) {
    NewSnakeLadderUserData data = event->UserData();
    data.DiceNum = 0;
    event->ReplaceUserData(data);
    Begin(0, 1);
    Press("Frame/Roll");
    Play(0.5);
    EXPECT_FALSE(Find(""));
    EXPECT_TRUE(world.status.Is("window", "Active_PropStore"));
    Press("Active_PropStore/Frame/Close");
    Play(0.5);
    EXPECT_TRUE(world.status.Is("window", "Active_PrimaryView"));
}

TEST_F(SnakeBoard, GoesWithItsEventInTheMiddleOfAMove) {
    ActivityManager::Instance().Init();
    Begin(0, 1);
    Press("Frame/Roll");
    Play(2.5);
    ASSERT_TRUE(IsMoving());
    TovrelEventManager::instance().Raise(UserDataLoadEvent{});
    // Long enough for whatever the move had still planned to come up without its board.
    Play(10);
    EXPECT_FALSE(Find(""));
}

} // namespace
