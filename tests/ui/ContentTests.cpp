/*
 * Checks the helpers and widgets that write texts, numbers and bars into views. Each test builds a
 * small node tree, by hand or from JSON kept in memory, changes it through the widget and then
 * reads the resulting texts, sprites, sizes or active nodes. Widgets that work over time need
 * frames in between, so those tests play some before they look.
 */
#include "engine/core/Template.h"
#include "engine/view/Image.h"
#include "engine/view/Text.h"
#include "tests/TestContent.h"
#include "tests/TestGame.h"
#include "ui/widgets/Extension.h"
#include "ui/widgets/GrowingNumber.h"
#include "ui/widgets/ImageBar.h"
#include "ui/widgets/ImageFontGrid.h"
#include "ui/widgets/NewTextSpacing.h"
#include "ui/widgets/TextUnderLine.h"
#include "ui/widgets/UIContent.h"

#include <gtest/gtest.h>

using namespace engine;

namespace {

TEST(UIContent, WritesFractionsShareAndTime) {
    EXPECT_EQ(UIUtility::GetFractionText(3, 5), "3/5");
    // With the third argument set, the first number turns red: if it is below the second when the
    // fourth is false, if it is above when that is true.
    EXPECT_EQ(UIUtility::GetFractionText(3, 5, true, false), "<color=#ff0000>3</color>/5");
    EXPECT_EQ(UIUtility::GetFractionText(5, 3, true, false), "5/3");
    EXPECT_EQ(UIUtility::GetFractionText(5, 3, true, true), "<color=#ff0000>5</color>/3");
    EXPECT_EQ(UIUtility::GetPercentText(12.5f), "12.50%");
    // 90,061 seconds are 25 * 3600 + 60 + 1. Hours go on past 24, as there is no place for days.
    EXPECT_EQ(UIUtility::GetTimeText(90'061), "25:01:01");
    EXPECT_EQ(UIUtility::GetTimeText(59), "00:00:59");
}

TEST(UIContent, FillsWhatAViewHas) {
    TestGame game;
    Node* view = Node::Create("view");
    // The view has neither a text nor an image yet, and both calls must bear that.
    UIUtility::SetText(*view, "nowhere");
    UIUtility::SetImage(*view, "nowhere", true);
    // The names are out of order on purpose: it gives the sort below something to do and decides
    // which child gets which sprite.
    for (const char* name : {"b", "c", "a"})
        Node::Create(name, view)->Add<Image>();
    Text* text = Node::Create("text", view->Find("c"))->Add<Text>();

    UIUtility::SetText(*view, 1234);
    EXPECT_EQ(text->text, "1234");
    UIUtility::SetTextInChild(*view, "c", "by name");
    // There are three children, so index 5 meets none and the text must stay as it was.
    UIUtility::SetTextInChild(*view, 5, "none");
    EXPECT_EQ(text->text, "by name");
    GrowingNumber* number = text->GetNode().Add<GrowingNumber>();
    // With the last argument set, a GrowingNumber beside the text counts up to the value instead
    // of having it written at once.
    UIUtility::SetText(*view, 50, true);
    EXPECT_TRUE(number->IsGrowing());

    // Two sprites for three children: b gets x, c gets y, and a, which is left over, is hidden.
    UIUtility::SetChildrenImage(*view, {"x", "y"});
    EXPECT_EQ(view->Find("c")->Get<Image>()->sprite, "y");
    EXPECT_FALSE(view->Find("a")->IsActive());
    UIUtility::QuickSortHierarchy(*view, [](const Node* a, const Node* b) { return a->Name() < b->Name(); });
    EXPECT_EQ(view->Children().front()->Name(), "a");
    EXPECT_EQ(view->Children().back()->Name(), "c");
}

// Serves a number made of six images from memory. The reader can be set in the constructor's body
// because members such as files are initialised before it runs.
struct Pictures : testing::Test, TestGame {
    Pictures() { world.content.SetReader(ReadFrom(files)); }
    const std::map<std::string, std::string> files{{"Number.json", R"({"components": {
            "Text": {}, "NumberTickHandler": {"text": ""},
            "ImageFontGrid": {"winTickHandler": "", "fontSpriteArray": ["0","1","2","3","4","5","6","7","8","9","M",","]}},
            "children": [
                {"name": "1", "components": {"Image": {}}}, {"name": "2", "components": {"Image": {}}},
                {"name": "3", "components": {"Image": {}}}, {"name": "4", "components": {"Image": {}}},
                {"name": "5", "components": {"Image": {}}}, {"name": "6", "components": {"Image": {}}}]})"}};
};

TEST_F(Pictures, ShowANumberThatCounts) {
    Node* view = Instantiate("Number.json");
    ImageFontGrid* grid = view->Get<ImageFontGrid>();
    // Writes one sign for each place, with a blank for a hidden one: 1,250 takes five of the six
    // places, hence the blank at its end.
    const auto shown = [&] {
        std::string result;
        for (const Node* child : view->Children())
            result += child->IsActive() ? child->Get<Image>()->sprite : " ";
        return result;
    };
    grid->ClearImgFontShow();
    EXPECT_EQ(shown(), "0     ");
    grid->UpdateWinText(0, 1'250, 1);
    Play(0.5);
    EXPECT_NE(shown(), "1,250 ");
    Play(0.6);
    EXPECT_EQ(shown(), "1,250 ");
    grid->UpdateWinText(1'250, 9'999, 1);
    Play(0.5);
    // Starts while the count to 9,999 is halfway. When that one's second is over, the places must
    // still show 0, so the newer count has replaced it.
    grid->UpdateWinText(0, 0, 1);
    Play(0.5);
    EXPECT_EQ(shown(), "0     ") << "the count has ended";
}

TEST(ImageBar, FillsItsImageOrItsSegments) {
    TestGame game;
    std::string names, nodes;
    for (int i = 0; i < 50; ++i) {
        const std::string name = '"' + std::to_string(i) + '"', comma = i > 0 ? "," : "";
        // The same names go into the bar's list and to the child nodes, so that the bar can find
        // its segments.
        names += comma + name;
        nodes += comma + "{\"name\":" + name + "}";
    }
    const std::map<std::string, std::string> files{
        {"Image.json", R"({"components": {"Image": {}, "ImageBar": {"barImage": ""}}})"},
        {"Segments.json",
         "{\"components\": {\"ImageBar\": {\"Progress\": [" + names + "]}}, \"children\": [" + nodes + "]}"}};
    game.world.content.SetReader(ReadFrom(files));
    ImageBar* image = Instantiate("Image.json")->Get<ImageBar>();
    // 150 lies halfway between 100 and 200, which fills half the image.
    image->ChangeBarState(100, 200, 150);
    EXPECT_EQ(image->GetNode().Get<Image>()->fill, 0.5f);

    ImageBar* segments = Instantiate("Segments.json")->Get<ImageBar>();
    // Each of the 50 segments stands for 20 of 1000, and shares are rounded: 10 is half a segment
    // and shows none, 11 is 0.55 and shows one, 495 is 24.75 and shows 25. 2000 shows no more than
    // all 50.
    const struct {
        double value;
        int shown;
    } cases[] = {{0, 0}, {10, 0}, {11, 1}, {495, 25}, {1000, 50}, {2000, 50}};
    for (const auto& c : cases) {
        segments->ChangeBarState(1000, c.value);
        EXPECT_EQ(std::ranges::count_if(segments->GetNode().Children(), &Node::IsActive), c.shown) << c.value;
    }
    // Equal numbers leave no distance to fill. That counts as full, up to the last segment.
    segments->ChangeBarState(7, 7, 7);
    EXPECT_TRUE(segments->GetNode().Children().back()->IsActive()) << "nothing is left to do";
}

TEST(TextUnderLine, UnderlinesEachLineOfItsText) {
    TestGame game;
    Text* text = Node::Create("link")->Add<Text>();
    text->text = "terms of use\nprivacy";
    text->color = {1, 2, 3, 255};
    text->GetNode().Add<TextUnderLine>();
    game.Play(0.05);
    // A reference, so it also shows what becomes of the children when the text changes below.
    const std::vector<Node*>& lines = text->GetNode().Children();
    ASSERT_EQ(lines.size(), 2);
    EXPECT_EQ(lines[0]->Name(), "underline0");
    for (int i : {0, 1}) {
        EXPECT_NEAR(lines[i]->LocalPosition().x, 0, 0.01) << "centred as the text";
        EXPECT_EQ(lines[i]->Size(), (Vec2{text->Layout().lines[i].box.Size().x, 3}));
        EXPECT_EQ(lines[i]->Get<Image>()->color, text->color);
    }
    // With one line left, the second underline is hidden but stays a child, so lines[1] can still
    // be read.
    text->text = "terms";
    game.Play(0.05);
    EXPECT_FALSE(lines[1]->IsActive());
}

TEST(Extension, ReadsNumbersOutOfBits) {
    EXPECT_EQ(Extension::ToNumeral({true, false, true}), 5);
    // 32 set bits fill an int, which reads as -1. One bit more does not fit, and the result is 0.
    EXPECT_EQ(Extension::ToNumeral(std::vector<bool>(32, true)), -1);
    EXPECT_EQ(Extension::ToNumeral(std::vector<bool>(33, true)), 0);
    EXPECT_EQ(Extension::GetNumeral({true, false, true, true}, 2, 4), 3);
}

TEST(NewTextSpacing, MovesEachLetterFurtherThanTheOneBefore) {
    TestGame game;
    Text* text = Node::Create("text")->Add<Text>();
    text->text = "abc\nde";
    const auto place = [&](int letter) { return text->Layout().characters[letter].cursor.x; };
    const auto distance = [&](int first, int letter) { return place(letter) - place(first); };
    // Measured before the widget is added, since the lambdas read the layout anew at each call.
    const float second = distance(0, 1), third = distance(0, 2), below = distance(3, 4);
    text->GetNode().Add<NewTextSpacing>();
    game.Play(1 / 60.0);
    EXPECT_NEAR(distance(0, 1), second + 1, 0.01);
    EXPECT_NEAR(distance(0, 2), third + 2, 0.01);
    EXPECT_NEAR(distance(3, 4), below + 1, 0.01) << "each line begins anew";
}

} // namespace
