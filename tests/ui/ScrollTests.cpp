/*
 * Drives a scroll view and two linked rows through the world's own frames, with layouts read from
 * JSON strings, and compares the positions and callbacks that come out. The fixture gives ten
 * cells a common log and keeps a letter for each state change, so a test can check what was told
 * and in which order. Input goes the way of a finger: press, moves, rest and release, with frames
 * played between them because scrolling advances with time.
 */
#include "engine/core/Template.h"
#include "engine/view/Image.h"
#include "tests/TestContent.h"
#include "tests/TestGame.h"
#include "ui/widgets/SubsectionScrollCell.h"
#include "ui/widgets/SubsectionScrollView.h"

#include <gtest/gtest.h>

using namespace engine;

namespace {

class NotingCell : public SubsectionScrollCell {
    COMPONENT(NotingCell, SubsectionScrollCell)
public:
    void OnShow() override { *log += " +" + GetNode().Name(); }
    void OnHide() override { *log += " -" + GetNode().Name(); }
    void OnScroll(Vec2 range) override { seen = range; }
    std::string* log = nullptr;
    Vec2 seen;
};
COMPONENT_TYPE(NotingCell)

// Ten cells of 200 units behind a window of 500.
struct Subsections : testing::Test, TestGame {
    // files has its value before this body runs, since members are initialised first. Each cell
    // gets its log before AddCell, because the callbacks write through that pointer without a
    // check.
    Subsections() {
        world.content.SetReader(ReadFrom(files));
        view = Instantiate("List.json")->Get<SubsectionScrollView>();
        for (int i = 0; i < 10; ++i) {
            Node* node = Node::Create(std::to_string(i));
            node->SetSize({200, 300});
            NotingCell* cell = node->Add<NotingCell>();
            cell->log = &log;
            view->AddCell(*cell);
        }
        view->OnStateChange = [this](SubsectionScrollViewState state) { states += NameOf(state)[0]; };
    }

    std::string Log() { return std::exchange(log, ""); }
    float Left() const { return view->GetContentPositionInViewPort().x; }
    // The list follows from the second of ten steps on: before that it may be a tap.
    void Drag(Vec2 way) {
        // Ten equal moves, 0.02 seconds apart. Small steps lose more to the tap check than large
        // ones: 100 units go in steps of 10, two of which are lost, so the list moves by 80, while
        // 240 units go in steps of 24, where one is lost and 216 remain. The expected positions
        // below count on that.
        world.input.Press({0, 0});
        Play(0.05);
        for (int i = 1; i <= 10; ++i) {
            world.input.Move(way * (static_cast<float>(i) / 10));
            Play(0.02);
        }
        Play(0.5); // rests, so that nothing is flicked
    }
    void Lift(Vec2 point) {
        world.input.Release(point);
        Play(2);
    }

    const std::map<std::string, std::string> files{{"List.json", R"({ "size": [500, 300], "clip": true,
        "components": { "Image": {}, "SubsectionScrollView": {
            "content": "Content", "StopOffset": 10, "TrigForceScrollOffset": 60, "ForceScrollSpeed": 1000 } },
        "children": [ { "name": "Content", "size": [0, 300], "anchor": [0, 0.5], "pivot": [0, 0.5], "components": {
            "LinearLayout": {} } } ] })"}};
    SubsectionScrollView* view = nullptr;
    std::string log, states;
};

TEST_F(Subsections, TellCellsWhenTheyComeAndGo) {
    view->InitWithStartPosition(0, true);
    EXPECT_EQ(view->GetContentScrollSize(), 2000);
    EXPECT_EQ(Log(), " +0 +1 +2 -3 -4 -5 -6 -7 -8 -9");
    Play(0.1);
    EXPECT_EQ(Log(), "");
    // The window now covers 250 to 750: cell 0 ended at 200 and cell 3 starts at 600. Later, at
    // 1200 to 1700, cell 5 ends just where the window begins and still counts as shown.
    view->SetPosition({-250, 0});
    Play(0.1);
    EXPECT_EQ(Log(), " -0 +3");
    EXPECT_EQ(dynamic_cast<NotingCell*>(view->GetCellByIndex(3))->seen, (Vec2{250, 750}));
    view->SetPosition({-1200, 0});
    Play(0.1);
    EXPECT_EQ(Log(), " -1 -2 -3 +5 +6 +7 +8") << "a jump; 5 only touches the range";
    // Switching the view off and on tells all ten cells their state again, without a frame in
    // between.
    view->GetNode().SetActive(false);
    view->GetNode().SetActive(true);
    EXPECT_EQ(Log(), " -0 -1 -2 -3 -4 +5 +6 +7 +8 -9");
    EXPECT_EQ(view->GetCellByIndex(10), nullptr);
}

// AdjustPostion clamps, GetPositionByCenter doesn't. Unscaled, 5000 becomes 2000 - 500 = 1500, but
// centred 5000 - 250 = 4750. With scale 0.5 the place is scaled first: 700 gives 350, and centred
// 100.
TEST_F(Subsections, BeginWhereTheyAreTold) {
    const struct {
        int position;
        bool withScale;
        float scale;
        int adjusted, centred;
    } cases[] = {
        {700, false, 1, 700, 450},
        {-5, false, 1, 0, -255},
        {5000, false, 1, 1500, 4750},
        {700, true, 0.5f, 350, 100}, // 1000 units are to be seen, and each is half as large
        {5000, true, 0.5f, 500, 2250},
    };
    view->InitWithStartPosition(0, true);
    for (const auto& c : cases) {
        view->Content().SetScale({c.scale, c.scale, 1});
        EXPECT_EQ(view->AdjustPostion(c.position, c.withScale), c.adjusted) << "case " << &c - cases;
        EXPECT_EQ(view->GetPositionByCenter(c.position, c.withScale), c.centred) << "case " << &c - cases;
    }
    // The last case has left the scale at 0.5: 600 units of the content are 300 of the window.
    view->InitWithStartPosition(600, true);
    EXPECT_EQ(Left(), 600);
    EXPECT_EQ(view->GetContentPostion(), 300);

    view->Content().SetScale({0.1f, 0.1f, 1});
    EXPECT_EQ(view->AdjustPostion(700, true), 0) << "all of it fits into the window";
}

TEST_F(Subsections, ScrollToAPlaceAtTheirOwnSpeed) {
    view->InitWithStartPosition(0, true);
    EXPECT_TRUE(view->ForceToScroll(1005, true));
    EXPECT_FALSE(view->ForceToScroll(200, true));
    Play(0.5);
    EXPECT_NEAR(Left(), 500, 20);
    Drag({100, 0});
    EXPECT_EQ(Left(), 1005) << "no finger holds it up, nor moves it until it has been lifted";
    EXPECT_EQ(states, "FW");
    Lift({100, 0});
    EXPECT_EQ(states, "FWF");
    EXPECT_EQ(Left(), 1005);
    Drag({100, 0});
    Lift({100, 0});
    EXPECT_NEAR(Left(), 925, 1);
}

TEST_F(Subsections, StopAtTheirBordersAndCrossThemWithTheNextDrag) {
    // StopOffset leaves 10 units beyond the border: a window of 500 stops at 1000 + 10 - 500 = 510
    // in front of it and at 1000 - 10 = 990 behind it.
    view->AddStopPosition(1000);
    view->InitWithStartPosition(900, true);
    EXPECT_EQ(Left(), 510) << "the border is not in the way";
    view->InitWithStartPosition(200, true);
    EXPECT_EQ(Left(), 200);
    Drag({-240, 0});
    Lift({-240, 0});
    EXPECT_NEAR(Left(), 416, 1) << "no border is to be seen yet";
    Drag({-200, 0});
    Lift({-200, 0});
    EXPECT_EQ(Left(), 510) << "it stops at the border";
    Drag({-80, 0});
    Lift({-80, 0});
    EXPECT_EQ(Left(), 990) << "the next section fills the window";
    Drag({80, 0});
    Lift({80, 0});
    EXPECT_EQ(Left(), 510);
    EXPECT_EQ(view->GetPositionByCenter(1100, true), 1010) << "without the section before";
}

TEST(ScrollRectWithScroll, LeadsOtherRowsAndIsDraggedFromElsewhere) {
    TestGame game;
    const std::map<std::string, std::string> files{
        {"Row.json", R"({ "size": [500, 100], "components": { "ScrollView": { "content": "C" } },
            "children": [ { "name": "C", "size": [1000, 100], "anchor": [0, 0.5], "pivot": [0, 0.5] } ] })"},
        {"Rows.json", R"({ "components": {
                "ScrollRectWithScroll": { "MoveScrollRect": "1", "FollowScrollRect": ["2"] } },
            "children": [ { "name": "1", "template": "Row.json" }, { "name": "2", "template": "Row.json" },
                { "name": "Handle", "position": [0, 300], "size": [100, 100], "components": {
                    "Image": {}, "ScrollElement": { "scrollRect": "1" } } } ] })"}};
    game.world.content.SetReader(ReadFrom(files));
    Node* rows = Instantiate("Rows.json");
    // Row 2 can now scroll 1500 units and row 1 only 500. The move to -20 starts the drag, the
    // next adds 250, which is half of 500 and so makes 750 in the other row.
    rows->Find("2/C")->SetSize({2000, 100});
    game.Play(0.1);
    game.world.input.Press({0, 300});
    for (float x : {-20.0f, -270.0f}) {
        game.world.input.Move({x, 300});
        game.Play(0.1);
    }
    EXPECT_EQ(rows->Find("1")->Get<ScrollView>()->Position().x, -250);
    EXPECT_EQ(rows->Find("2")->Get<ScrollView>()->Position().x, -750) << "half its way";
    EXPECT_EQ(game.world.content.Problems(), std::vector<std::string>());
}

} // namespace
