#include "engine/widgets/ListView.h"

#include "engine/core/Node.h"
#include "engine/core/World.h"
#include "engine/view/Image.h"

#include <gtest/gtest.h>

#include <set>

using namespace engine;

namespace {

constexpr double kFrame = 1 / 64.0;

// Rows that are 40 and 60 high in turn and named after their index.
struct Rows : Object, ListSource {
    Rows() : model(Node::CreateTemplate("row")) { model->SetSize({300, 40}); }

    int CellCount() override { return count; }
    float CellSize(int index) override { return index % 2 == 0 ? 40 : 60; }
    Node* ShowCell(ListView& list, int index) override {
        ++shown;
        Node* cell = list.TakeCell(*model);
        cell->SetName(std::to_string(index));
        return cell;
    }

    std::unique_ptr<Node> model;
    int count = 10'000;
    int shown = 0;
};

struct ListViewTest : testing::Test {
    ListViewTest() {
        Node* node = Node::Create("list");
        node->SetSize({300, 300});
        node->Add<Image>();
        list = node->Add<ListView>();
    }

    // What is to be seen, by name, with the distance of its upper edge from that of the list.
    std::map<std::string, float> Visible() const {
        std::map<std::string, float> result;
        for (const Node* cell : list->Content().Children()) {
            const float top = cell->ToWorld().Apply(cell->LocalRect().max).y;
            if (cell->IsActive())
                result[cell->Name()] = 150 - top;
        }
        return result;
    }
    void Run(double seconds) {
        for (const double end = world.clock.Time() + seconds; world.clock.Time() < end;)
            world.Frame(kFrame);
    }
    void Flick(Vec2 from, Vec2 step, int frames) {
        world.input.Press(from);
        for (int i = 0; i <= frames; ++i) {
            world.input.Move(from + step * static_cast<float>(i));
            world.Frame(kFrame);
        }
        world.input.Release(from);
        Run(3);
    }

    World world;
    ListView* list;
    Rows rows;
};

TEST_F(ListViewTest, ShowsAnyNumberOfRowsWithAFewCells) {
    list->spacing = 10;
    list->SetSource(&rows);
    using Places = std::map<std::string, float>;
    EXPECT_EQ(Visible(), (Places{{"0", 0}, {"1", 50}, {"2", 120}, {"3", 170}, {"4", 240}, {"5", 290}}));

    for (float y = 0; y < 10'000; y += 37) {
        list->SetPosition({0, y});
        world.Frame(kFrame);
    }
    list->SetNormalizedPosition({0, 0});
    world.Frame(kFrame);
    EXPECT_EQ(Visible(), (Places{{"9995", 0}, {"9996", 70}, {"9997", 120}, {"9998", 190}, {"9999", 240}}));
    EXPECT_LE(list->Content().Children().size(), 8u);
    EXPECT_LT(rows.shown, 10'000 / 60 * 2 + 20) << "each row is asked for once";

    rows.count = 2;
    list->Reload();
    EXPECT_EQ(Visible(), (Places{{"0", 0}, {"1", 50}})) << "a list that has become short is at its top";
    rows.count = 0;
    list->Reload();
    EXPECT_EQ(Visible(), Places());
}

TEST_F(ListViewTest, BringsCellsIntoView) {
    list->SetSource(&rows);
    list->ShowIndex(100);
    world.Frame(kFrame);
    EXPECT_EQ(Visible().at("100"), 0);
    list->ShowIndex(101, 0, 0.5f);
    world.Frame(kFrame);
    EXPECT_EQ(Visible().at("101"), 120);
    list->ShowIndex(20'000);
    world.Frame(kFrame);
    EXPECT_EQ(Visible().at("9999"), 240) << "the last row stays at the end";

    list->ShowIndex(0);
    list->ShowIndex(200, 1);
    Run(0.5);
    EXPECT_NEAR(list->Position().y, 5000, 200);
    EXPECT_TRUE(list->IsMoving());
    Run(0.6);
    EXPECT_EQ(list->Position().y, 10'000);
    EXPECT_FALSE(list->IsMoving());

    list->ShowIndex(0, 1);
    Run(0.25);
    world.input.Press({0, 0});
    Run(1);
    EXPECT_GT(list->Position().y, 5000) << "the player has taken hold of it";
    EXPECT_FALSE(list->IsMoving());
    world.input.Release({0, 0});
    Run(1);
    list->ShowIndex(0);
    list->ShowIndex(200, 1);
    Run(0.25);
    world.input.Wheel({0, 0}, {0, -1});
    Run(0.5);
    EXPECT_LT(list->Position().y, 5000) << "so does the wheel";

    list->pages = true;
    list->ShowIndex(100);
    Flick({0, 0}, {}, 1);
    EXPECT_EQ(Visible().at("100"), 0) << "a tap turns no page";
}

TEST_F(ListViewTest, LoopsAndTurnsPages) {
    rows.count = 7;
    list->loops = true;
    list->SetSource(&rows); // 340 long
    list->ShowIndex(6);
    world.Frame(kFrame);
    EXPECT_EQ(Visible().at("6"), 0);
    EXPECT_EQ(Visible().at("0"), 40);
    list->ShowIndex(1, 0.5f);
    Run(0.25);
    EXPECT_TRUE(Visible().contains("0")) << "the short way round";
    Run(0.5);
    EXPECT_EQ(Visible().at("1"), 0);

    for (int i = 0; i < 700'000; ++i)
        list->ShowIndex(i % 7);
    world.Frame(kFrame);
    EXPECT_EQ(Visible().at("6"), 0) << "after days of going round";
    EXPECT_EQ(Visible().at("0"), 40);
    list->ShowIndex(1);

    list->pages = true;
    Flick({0, 0}, {0, 8}, 5);
    EXPECT_NEAR(Visible().at("5"), 0, 0.1) << "comes to rest on a cell";
    list->loops = false;
    list->horizontal = true;
    list->vertical = false;
    rows.count = 3;
    list->Reload();
    list->SetPosition({});
    Run(1);
    Flick({0, 0}, {-6, 0}, 4);
    EXPECT_EQ(list->FindCell(1)->LocalPosition().x, 40 + 150);
}

TEST_F(ListViewTest, KeepsNoCellsOfOldTemplates) {
    for (int i = 0; i < 3; ++i) {
        rows.model = Node::CreateTemplate("row");
        list->SetSource(&rows);
        Run(0.1);
        EXPECT_EQ(list->Content().Children().size(), Visible().size());
    }
}

TEST_F(ListViewTest, OutlivesItsSource) {
    auto passing = std::make_unique<Rows>();
    list->SetSource(passing.get());
    passing.reset();
    list->SetPosition({0, 1000});
    world.Frame(kFrame);
    list->Reload();
    EXPECT_TRUE(Visible().empty());
}

} // namespace
