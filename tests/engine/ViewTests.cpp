#include "engine/core/Node.h"
#include "engine/core/World.h"
#include "engine/view/DrawOrder.h"
#include "engine/view/Image.h"
#include "engine/view/Text.h"

#include <gtest/gtest.h>

using namespace engine;

namespace {

constexpr Color kRed{255, 0, 0, 255}, kGreen{0, 255, 0, 255}, kBlue{0, 0, 255, 255}, kBlack{0, 0, 0, 255};

struct View : testing::Test {
    View() {
        world.screen.SetSize({960, 540});
        world.content.SetReader([this](const std::string& path) -> std::optional<std::string> {
            if (path == "Fonts/LilitaOne.woff2")
                return Content::Folder(SOURCE_FOLDER "/node_modules/@fontsource/lilita-one/files")(
                    "lilita-one-latin-400-normal.woff2");
            const auto file = files.find(path);
            return file == files.end() ? std::nullopt : std::optional(file->second);
        });
    }

    Image* Add(Node* parent, Vec2 position, Vec2 size, Color color) {
        Node* node = Node::Create("image", parent);
        node->SetPosition({position.x, position.y, 0});
        node->SetSize(size);
        Image* image = node->Add<Image>();
        image->color = color;
        return image;
    }

    // What is to be seen at a point of the reference screen.
    Color At(const Picture& picture, int x, int y) { return picture.At(480 + x / 2, 270 - y / 2); }

    World world;
    std::map<std::string, std::string> files;
};

TEST_F(View, DrawsTheTreeInItsOrder) {
    Node& back = Add(nullptr, {}, {400, 400}, kRed)->GetNode();
    back.clipsChildren = true;
    Node& raised = Add(&back, {100, 100}, {400, 100}, kBlue)->GetNode(); // reaches out of its parent
    raised.hasLayer = true;
    raised.layer = 1;
    Node& sunk = Add(&raised, {-150, 0}, {20, 20}, kGreen)->GetNode();
    sunk.hasLayer = true;
    sunk.layer = -1;
    Image* front = Add(nullptr, {100, 0}, {100, 400}, kGreen);
    front->fill = 0.5f;

    const Picture picture = world.screen.Capture();
    EXPECT_EQ(At(picture, 0, 0), kRed);
    EXPECT_EQ(At(picture, 75, 0), kGreen);
    EXPECT_EQ(At(picture, 125, 0), kRed) << "half filled";
    EXPECT_EQ(At(picture, 75, 100), kBlue) << "a layer lies above what comes later in the tree";
    EXPECT_EQ(At(picture, 250, 100), kBlack) << "clipped";
    EXPECT_EQ(At(picture, -50, 100), kBlue) << "a layer within a layer goes its own way";
    EXPECT_EQ(HitTest(world, {75, 100}), &raised);
    EXPECT_EQ(HitTestAll(world, {75, 0}), (std::vector<Node*>{&front->GetNode(), &back}));
    EXPECT_EQ(HitTest(world, {250, 100}), nullptr);
}

TEST_F(View, LaysOutText) {
    Node* node = Node::Create("text");
    node->SetSize({300, 200});
    Text* text = node->Add<Text>();
    text->text = "one <Color=#FF0000>two</COLOR> three";
    const TextLayout& layout = text->Layout();
    ASSERT_EQ(layout.characters.size(), 13u);
    EXPECT_EQ(layout.characters[4].color, kRed);
    EXPECT_FALSE(layout.characters[8].hasOwnColor);
    const float width = text->PreferredSize().x;
    EXPECT_NEAR(layout.characters[0].cursor.x, -width / 2, 0.1);

    node->SetSize({width - 10, 200});
    text->wraps = true;
    text->Layout();
    ASSERT_EQ(layout.lines.size(), 2u);
    EXPECT_EQ(layout.lines[1].first, 8u) << "the last word moves to the next line";
}

} // namespace
