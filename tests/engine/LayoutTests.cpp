#include "engine/core/Node.h"
#include "engine/core/World.h"
#include "engine/widgets/GridLayout.h"
#include "engine/widgets/LinearLayout.h"

#include <gtest/gtest.h>

using namespace engine;

namespace {

Node* AddChild(Node& parent, Vec2 size) {
    Node* child = Node::Create("child", &parent);
    child->SetSize(size);
    return child;
}

// The upper left corner of a child, from that of its parent.
Vec2 Corner(const Node& child) {
    const Rect outer = child.Parent()->LocalRect(), inner = child.LocalRect();
    const Vec2 origin = child.LocalPosition();
    return {origin.x + inner.min.x - outer.min.x, outer.max.y - origin.y - inner.max.y};
}

std::vector<Vec2> Corners(const Node& parent) {
    std::vector<Vec2> result;
    for (const Node* child : parent.Children())
        result.push_back(Corner(*child));
    return result;
}

TEST(LinearLayout, PlacesActiveChildrenWhenSomethingChanges) {
    World world;
    Node* node = Node::Create("row");
    node->SetSize({500, 100});
    LinearLayout* layout = node->Add<LinearLayout>();
    layout->left = 10;
    layout->spacing = 5;
    layout->align = {0, 0.5f};
    Node* first = AddChild(*node, {100, 40});
    Node* second = AddChild(*node, {50, 80});
    second->SetPlace({.size = {50, 80}, .pivot = {1, 0}, .anchorMin = {0, 1}, .anchorMax = {0, 1}});
    Node* background = AddChild(*node, {});
    background->SetPlace({.anchorMin = {0, 0}, .anchorMax = {1, 1}});
    world.Frame(0.1);
    EXPECT_EQ(Corner(*first), (Vec2{10, 30}));
    EXPECT_EQ(Corner(*second), (Vec2{115, 10})) << "whatever its pivot and anchor";
    EXPECT_EQ(Corner(*background), (Vec2{0, 0}));

    first->SetPosition({7, 7, 0});
    world.Frame(0.1);
    EXPECT_EQ(first->GetPlace().position, (Vec3{7, 7, 0})) << "an animation may move a child";
    layout->Update();
    EXPECT_EQ(Corner(*first), (Vec2{10, 30}));

    first->SetActive(false);
    world.Frame(0.1);
    EXPECT_EQ(Corner(*second), (Vec2{10, 10}));
    first->SetActive(true);
    second->SetSiblingIndex(0);
    layout->align.x = 1;
    layout->Update();
    EXPECT_EQ(Corner(*second), (Vec2{345, 10}));
    EXPECT_EQ(Corner(*first), (Vec2{400, 30}));
}

TEST(LinearLayout, SharesWhatIsLeftAmongItsSpacers) {
    const World world;
    Node* row = Node::Create("row");
    row->SetSize({500, 100});
    LinearLayout* layout = row->Add<LinearLayout>();
    layout->spacing = 10;
    const auto corners = [&] {
        layout->Update();
        std::vector<float> result;
        for (const Vec2 corner : Corners(*row))
            result.push_back(corner.x);
        return result;
    };
    AddChild(*row, {100, 40});
    AddChild(*row, {})->Add<Spacer>();
    Node* middle = AddChild(*row, {60, 40});
    AddChild(*row, {})->Add<Spacer>();
    AddChild(*row, {50, 40});
    EXPECT_EQ(corners(), (std::vector<float>{0, 110, 245, 315, 450}));
    middle->SetSize({400, 40});
    EXPECT_EQ(corners(), (std::vector<float>{0, 110, 120, 530, 540})) << "there is nothing to share";
}

// A list that grows with its rows, one of which grows with its own children.
TEST(SizeFitter, FollowsTheContentThroughAllLevels) {
    World world;
    Node* list = Node::Create("list");
    list->SetPlace({.size = {200, 0}, .pivot = {0.5f, 1}});
    LinearLayout* layout = list->Add<LinearLayout>();
    layout->vertical = true;
    layout->top = layout->bottom = 10;
    list->Add<SizeFitter>()->fitsWidth = false;
    Node* row = AddChild(*list, {200, 0});
    row->Add<LinearLayout>();
    row->Add<SizeFitter>()->fitsWidth = false;
    Node* last = AddChild(*list, {200, 50});
    AddChild(*row, {30, 30});
    world.Frame(0.1);
    EXPECT_EQ(list->Size(), (Vec2{200, 100}));

    AddChild(*row, {30, 70});
    world.Frame(0.1);
    EXPECT_EQ(list->Size(), (Vec2{200, 140})) << "in the same frame";
    EXPECT_EQ(Corner(*last), (Vec2{0, 80}));
}

TEST(GridLayout, FillsLinesFromAnyCorner) {
    struct Case {
        GridCount fixed;
        int count;
        GridCorner start;
        bool vertical;
        std::vector<Vec2> corners; // in cells
    };
    const Case cases[] = {
        {GridCount::Free, 0, GridCorner::UpperLeft, false, {{0, 0}, {1, 0}, {2, 0}, {0, 1}, {1, 1}}},
        {GridCount::Columns, 2, GridCorner::UpperLeft, false, {{0, 0}, {1, 0}, {0, 1}, {1, 1}, {0, 2}}},
        {GridCount::Rows, 2, GridCorner::UpperLeft, false, {{0, 0}, {1, 0}, {2, 0}, {0, 1}, {1, 1}}},
        {GridCount::Rows, 2, GridCorner::UpperLeft, true, {{0, 0}, {0, 1}, {1, 0}, {1, 1}, {2, 0}}},
        {GridCount::Columns, 2, GridCorner::LowerRight, false, {{1, 2}, {0, 2}, {1, 1}, {0, 1}, {1, 0}}},
        {GridCount::Columns, 9, GridCorner::UpperLeft, false, {{0, 0}, {1, 0}, {2, 0}, {3, 0}, {4, 0}}},
    };
    World world;
    Node* node = Node::Create("grid");
    node->SetSize({340, 400});
    GridLayout* grid = node->Add<GridLayout>();
    grid->spacing = {20, 10};
    for (int i = 0; i < 5; ++i)
        AddChild(*node, {1, 1});
    for (const Case& c : cases) {
        grid->fixed = c.fixed;
        grid->count = c.count;
        grid->start = c.start;
        grid->vertical = c.vertical;
        world.Frame(0.1);
        std::vector<Vec2> expected;
        for (const Vec2 corner : c.corners)
            expected.push_back(corner * Vec2{120, 110});
        EXPECT_EQ(Corners(*node), expected) << &c - cases;
    }
    EXPECT_EQ(node->Children()[0]->Size(), (Vec2{100, 100}));
}

} // namespace
