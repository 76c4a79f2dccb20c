#include "engine/view/Text.h"

#include "ViewScene.h"
#include "engine/core/Bundle.h"

#include <numeric>

using namespace engine;

namespace {

struct TextTest : ViewScene {
    TextTest() {
        node = Node::Create("text");
        node->SetSize({300, 200});
        text = node->Add<Text>();
        text->text = "one <Color=#FF0000>two</COLOR> three";
    }

    // The part of the node that the letters cover.
    Rect Bounds() {
        Rect bounds{{1e6f, 1e6f}, {-1e6f, -1e6f}};
        for (const TextLine& line : text->Layout().lines)
            bounds = Union(bounds, line.box);
        return bounds;
    }

    Node* node;
    Text* text;
};

TEST_F(TextTest, BreaksLinesAtBlanks) {
    const TextLayout& layout = text->Layout();
    ASSERT_EQ(layout.characters.size(), 13u);
    EXPECT_EQ(layout.characters[4].color, kRed);
    EXPECT_TRUE(layout.characters[4].hasOwnColor);
    EXPECT_FALSE(layout.characters[8].hasOwnColor);
    EXPECT_EQ(text->text.substr(layout.characters[8].index), "three");

    node->SetSize({text->PreferredSize().x, 200});
    text->wraps = true;
    EXPECT_EQ(text->Layout().lines.size(), 1u) << "its preferred width is enough";
    node->SetSize({text->PreferredSize().x - 1, 200});
    ASSERT_EQ(text->Layout().lines.size(), 2u);
    EXPECT_EQ(layout.lines[1].first, 8u) << "the last word moves to the next line";
    EXPECT_EQ(layout.characters[8].cursor.x, layout.lines[1].box.min.x);
    EXPECT_NEAR(text->PreferredSize().y, layout.lines[0].box.max.y - layout.lines[1].box.min.y, 0.01);
    text->text = "\n";
    EXPECT_EQ(text->Layout().lines.size(), 2u);

    text->text = "so " + std::string(100, 'o') + " long";
    EXPECT_GT(text->Layout().lines.size(), 10u);
    EXPECT_LE(Bounds().Size().x, node->Size().x) << "an endless word is cut";
}

TEST_F(TextTest, ShrinksUntilAllFits) {
    text->text = "1,234,567,890";
    text->size = 100;
    text->shrinks = true;
    Rect bounds = Bounds();
    EXPECT_NEAR(bounds.Size().x, 300, 1) << "as large as possible";

    text->text = "a sentence of so many words that it needs more than one line here";
    text->wraps = true;
    bounds = Bounds();
    EXPECT_LE(bounds.Size().x, 300.1f);
    EXPECT_GT(bounds.Size().y, 150) << "fills the box";
    EXPECT_LT(bounds.Size().y, 210);

    text->text = "OK";
    EXPECT_EQ(text->Layout().size, 100);
}

TEST_F(TextTest, ShowsLettersOfAnySizeAndPlace) {
    text->text = "I";
    text->size = 1400;
    const Picture large = world.screen.Capture();
    EXPECT_EQ(At(large, 0, 450), kWhite) << "larger than any glyph";
    EXPECT_EQ(At(large, 0, -450), kWhite);

    text->text = "I";
    for (int i = 0; i < 200; ++i)
        text->text = "a\n" + text->text + "\na";
    text->size = 100;
    EXPECT_EQ(At(world.screen.Capture(), 0, 0), kWhite) << "in the midst of many lines";
}

TEST_F(TextTest, IsLaidOutAnewOnlyAfterAChange) {
    const TextCharacter* before = text->Layout().characters.data();
    world.screen.Capture();
    node->SetPosition({50, 0, 0});
    text->color = kBlue;
    world.screen.Capture();
    EXPECT_EQ(text->Layout().characters.data(), before);
    node->SetSize({400, 200});
    EXPECT_NE(text->Layout().characters.data(), before);
}

TEST_F(TextTest, HasInkAroundAndAGradientWithin) {
    text->text = "I";
    text->size = 300;
    text->gradient = Gradient({{0, kRed}, {0.5f, kRed}, {0.5f, kGreen}, {1, kGreen}});
    text->outline = kBlue;
    const Picture screen = world.screen.Capture();
    const TextLayout& layout = text->Layout();
    const float baseline = layout.lines[0].baseline, side = layout.lines[0].box.max.x;
    EXPECT_EQ(At(screen, 0, 60), kRed);
    EXPECT_EQ(At(screen, 0, -60), kGreen);
    EXPECT_EQ(At(screen, side, 75), kBlue);
    EXPECT_EQ(At(screen, 0, baseline - 30), kBlue) << "the lip";
    EXPECT_EQ(At(screen, 0, baseline - 60), kBlack);
}

TEST_F(TextTest, BorrowsLettersThatItsFontLacks) {
    world.content.SetReader(Content::From(Bundle::Open(BUILD_FOLDER "/content/resources.bundle")));
    text->size = 100;
    const auto look = [this](const char* letter) {
        text->text = letter;
        return world.screen.Capture().pixels;
    };
    for (const char* font : {"", "Fonts/Fredoka"}) {
        text->font = font;
        std::vector<std::vector<Color>> looks{look("\uE000")}; // which nobody has
        EXPECT_EQ(looks[0], look("")) << "it is left out";
        EXPECT_EQ(text->PreferredSize().x, 0);
        for (const char* letter : {"Ł", "Ż", "Ю", "Ω", "ễ", "ש", "ع", "ก", "द", "😀", "明", "さ", "한"}) {
            looks.push_back(look(letter));
            EXPECT_EQ(std::ranges::count(looks, looks.back()), 1) << font << letter;
        }
        EXPECT_EQ(text->PreferredSize().x, 100) << "as wide as in the font that it comes from";
    }
}

TEST_F(TextTest, RunsToTheLeftWhereItsLettersDo) {
    world.content.SetReader(Content::From(Bundle::Open(BUILD_FOLDER "/content/resources.bundle")));
    const auto order = [this](const char* shown) { // of the characters, by their place
        text->text = shown;
        const auto& characters = text->Layout().characters;
        std::vector<std::size_t> result(characters.size());
        std::iota(result.begin(), result.end(), 0);
        std::ranges::sort(result, {}, [&](std::size_t i) { return characters[i].cursor.x; });
        return result;
    };
    EXPECT_EQ(order("a אב ג. 1"), (std::vector<std::size_t>{0, 1, 5, 4, 3, 2, 6, 7, 8}));
    text->text = "ببب";
    const auto& letters = text->Layout().characters;
    EXPECT_NE(letters[0].code, letters[1].code) << "they are joined";
    EXPECT_NE(letters[1].code, letters[2].code);
}

} // namespace
