#include "ViewScene.h"
#include "engine/view/DrawOrder.h"
#include "engine/view/Mesh.h"

using namespace engine;

namespace {

using ImageTest = ViewScene;

TEST_F(ImageTest, DrawsTheTreeInItsOrder) {
    Node& back = AddImage(nullptr, {}, {400, 400}, kRed)->GetNode();
    back.clipsChildren = true;
    Node& raised = AddImage(&back, {100, 100}, {400, 100}, kBlue)->GetNode(); // reaches out of its parent
    raised.hasLayer = true;
    raised.layer = 1;
    Node& sunk = AddImage(&raised, {-150, 0}, {20, 20}, kGreen)->GetNode();
    sunk.hasLayer = true;
    sunk.layer = -1;
    Node& front = AddImage(nullptr, {75, 0}, {50, 400}, kGreen)->GetNode();

    const Picture screen = world.screen.Capture();
    EXPECT_EQ(At(screen, 0, 0), kRed);
    EXPECT_EQ(At(screen, 75, 0), kGreen);
    EXPECT_EQ(At(screen, 75, 100), kBlue) << "a layer lies above what comes later in the tree";
    EXPECT_EQ(At(screen, 250, 100), kBlack) << "clipped";
    EXPECT_EQ(At(screen, -50, 100), kBlue) << "a layer within a layer goes its own way";
    EXPECT_EQ(HitTest(world, {75, 100}), &raised);
    EXPECT_EQ(HitTestAll(world, {75, 0}), (std::vector<Node*>{&front, &back}));
    EXPECT_EQ(HitTest(world, {250, 100}), nullptr);
}

TEST_F(ImageTest, KeepsTheOrderOfTheTreeWithinALayer) {
    const auto addRaised = [](Node* parent, int layer, Color color) {
        Node& node = AddImage(parent, {}, {100, 100}, color)->GetNode();
        node.hasLayer = true;
        node.layer = layer;
        return &node;
    };
    Node* window = addRaised(nullptr, 1, kRed);
    addRaised(window, 2, kGreen);
    addRaised(nullptr, 2, kBlue);
    EXPECT_EQ(At(world.screen.Capture(), 0, 0), kBlue) << "what comes later covers the effects of a window";
}

TEST_F(ImageTest, PutsBlocksOfALayerInTheirPlaces) {
    const auto addRaised = [](Node* parent, int place, float size, Color color) {
        Node& node = AddImage(parent, {}, {size, size}, color)->GetNode();
        node.hasLayer = true;
        node.layer = 1;
        node.layerPlace = place;
        return &node;
    };
    Node* above = addRaised(nullptr, 2, 100, kRed);
    Node* inside = addRaised(above, 0, 50, kGreen);
    addRaised(nullptr, 1, 200, kBlue);
    const Picture screen = world.screen.Capture();
    EXPECT_EQ(At(screen, 90, 0), kBlue);
    EXPECT_EQ(At(screen, 40, 0), kRed) << "though it comes first in the tree";
    EXPECT_EQ(At(screen, 0, 0), kGreen) << "what is in it goes with it";
    EXPECT_EQ(HitTest(world, {0, 0}), inside);
    EXPECT_EQ(HitTest(world, {40, 0}), above);
}

TEST_F(ImageTest, KeepsCornersAndReachesOutWithItsPad) {
    // A pad of 10, a border of 20, a middle of 4.
    Picture panel(64, 64, kBlue);
    for (int y = 10; y < 54; ++y) {
        for (int x = 10; x < 54; ++x)
            panel.At(x, y) = x >= 30 && x < 34 && y >= 30 && y < 34 ? kGreen : kRed;
    }
    files["panel.png"] = Png(panel);
    files["slices.json"] = R"({"panel": {"slice": [30, 30, 30, 30], "pad": [10, 10, 10, 10]}})";
    Image* image = AddImage(nullptr, {}, {200, 100});
    image->sprite = "panel";
    Picture screen = world.screen.Capture();
    EXPECT_EQ(At(screen, 105, 0), kBlue) << "outside of the node";
    EXPECT_EQ(At(screen, 115, 0), kBlack);
    EXPECT_EQ(At(screen, 85, 0), kRed) << "the border is as wide as ever";
    EXPECT_EQ(At(screen, 0, 0), kGreen) << "the middle is stretched";

    image->fill = 0.5f;
    screen = world.screen.Capture();
    EXPECT_EQ(At(screen, 5, 0), kBlue) << "becomes shorter and keeps its end";
    EXPECT_EQ(At(screen, -5, 0), kRed);

    image->fill = 1;
    image->GetNode().SetSize({20, 20});
    screen = world.screen.Capture();
    EXPECT_EQ(At(screen, 7, 0), kRed) << "corners shrink where they would meet";
    EXPECT_EQ(At(screen, 12, 0), kBlue);

    image->SetNativeSize();
    EXPECT_EQ(image->GetNode().Size(), (Vec2{44, 44}));
}

TEST_F(ImageTest, FillsFromEverySide) {
    Image* image = AddImage(nullptr, {}, {200, 200}, kRed);
    struct Case {
        FillFrom from;
        float fill;
        Vec2 shown, hidden;
    };
    const Case cases[] = {
        {FillFrom::Left, 0.25f, {-60, 80}, {-40, 80}},
        {FillFrom::Right, 0.25f, {60, 80}, {40, 80}},
        {FillFrom::Bottom, 0.25f, {80, -60}, {80, -40}},
        {FillFrom::Top, 0.25f, {80, 60}, {80, 40}},
        {FillFrom::Clock, 0.1f, {30, 90}, {90, 30}},
        {FillFrom::Clock, 0.7f, {-90, -40}, {-90, 90}},
        {FillFrom::Clock, 0.95f, {-90, 90}, {-10, 90}},
    };
    for (const Case& c : cases) {
        image->fillFrom = c.from;
        image->fill = c.fill;
        const Picture screen = world.screen.Capture();
        EXPECT_EQ(At(screen, c.shown.x, c.shown.y), kRed) << NameOf(c.from) << " " << c.fill;
        EXPECT_EQ(At(screen, c.hidden.x, c.hidden.y), kBlack) << NameOf(c.from) << " " << c.fill;
    }
}

TEST_F(ImageTest, MasksMirrorsShinesAndFades) {
    Picture halves(64, 64, kRed), disc(32, 32, kClear);
    for (int y = 0; y < 64; ++y)
        std::fill_n(&halves.At(0, y), 32, kGreen);
    for (int y = 0; y < 32; ++y) {
        for (int x = 0; x < 32; ++x) {
            if ((x - 16) * (x - 16) + (y - 16) * (y - 16) < 15 * 15)
                disc.At(x, y) = kWhite;
        }
    }
    world.atlas.Add("halves", halves);
    world.atlas.Add("disc", disc);
    Image* portrait = AddImage(nullptr, {-300, 0}, {100, 100});
    portrait->sprite = "halves";
    portrait->mask = "disc";
    portrait->mirrored = true;
    portrait->fill = 0.9f;

    AddImage(nullptr, {}, {100, 100}, kRed);
    AddImage(nullptr, {}, {50, 50}, kGreen)->additive = true;

    Node* group = Node::Create("group");
    group->alpha = 0.5f;
    AddImage(group, {300, 0}, {100, 100}, kRed);
    AddImage(group, {300, 0}, {50, 50}, kBlue);

    const Picture screen = world.screen.Capture();
    EXPECT_EQ(At(screen, -320, 0), kRed);
    EXPECT_EQ(At(screen, -280, 0), kGreen);
    EXPECT_EQ(At(screen, -345, 45), kBlack) << "the corner is cut off";
    EXPECT_EQ(At(screen, -345, 0), kRed);
    EXPECT_EQ(At(screen, -256, 0), kBlack) << "mirrored, it is still filled from the left";
    EXPECT_EQ(At(screen, 0, 0), (Color{255, 255, 0, 255}));
    EXPECT_EQ(At(screen, 300, 0), (Color{0, 0, 128, 255})) << "nothing of the back shines through";
    EXPECT_EQ(At(screen, 340, 0), (Color{128, 0, 0, 255}));
}

TEST_F(ImageTest, SharesTheBrightnessOfItsParents) {
    Node* dark = Node::Create("dark");
    dark->brightness = 0.5f;
    AddImage(dark, {}, {100, 100}, {200, 100, 0, 255});
    Image* bright = AddImage(dark, {200, 0}, {100, 100}, {200, 100, 0, 255});
    bright->GetNode().brightness = 2.4f;
    const Picture screen = world.screen.Capture();
    EXPECT_EQ(At(screen, 0, 0), (Color{100, 50, 0, 255}));
    EXPECT_EQ(At(screen, 200, 0), (Color{240, 120, 0, 255}));
}

TEST_F(ImageTest, ColoursTheLampsOfAMesh) {
    Mesh* lamps = Node::Create("lamps")->Add<Mesh>();
    for (const float x : {0.0f, 100.0f})
        lamps->points.insert(lamps->points.end(), {{x, 20}, {x + 20, 20}, {x + 20, 0}, {x, 0}});
    lamps->colors.assign(4, kRed);
    EXPECT_EQ(At(world.screen.Capture(), 10, 10), kRed);
    EXPECT_EQ(At(world.screen.Capture(), 110, 10), kWhite);

    lamps->triangles = {4, 5, 6};
    lamps->colors.assign(8, kBlue);
    const Picture screen = world.screen.Capture();
    EXPECT_EQ(At(screen, 10, 10), kBlack);
    EXPECT_EQ(At(screen, 116, 14), kBlue);
    EXPECT_EQ(At(screen, 104, 4), kBlack) << "the other half of the quad";
}

} // namespace
