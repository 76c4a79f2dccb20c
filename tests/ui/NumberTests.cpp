/*
 * Checks widgets that let numbers count and long texts roll. The tests start a count or set a
 * text, play for a known time and compare what is written, where it stands and which handlers were
 * called. Counts are also stopped, replaced or started from within a handler, where the newest one
 * must own the text.
 */
#include "engine/core/Template.h"
#include "engine/view/Text.h"
#include "tests/TestContent.h"
#include "tests/TestGame.h"
#include "ui/widgets/GrowingNumber.h"
#include "ui/widgets/NumberTickHandler.h"
#include "ui/widgets/RollText.h"

#include <gtest/gtest.h>

using namespace engine;

namespace {

// Collects the text at each end, followed by a semicolon, so one comparison tells both how often a
// count ended and what was shown then. The ticker sits on the text's node, so text has to be
// declared before it.
struct NumberTick : testing::Test {
    NumberTick() {
        ticker->text = text;
        ticker->updateHandler.Add(ticker, [this](NumberTickHandler&) { ++updates; });
        ticker->completeHandler.Add(ticker, [this](NumberTickHandler& of) { ends += of.text->text + ";"; });
    }

    TestGame game;
    Text* text = Node::Create("credits")->Add<Text>();
    NumberTickHandler* ticker = text->GetNode().Add<NumberTickHandler>();
    int updates = 0;
    std::string ends;
};

TEST_F(NumberTick, WaitsThenCountsAndTellsEachStepAndTheEnd) {
    ticker->StartTick(1'000'000, 2'000'000, 1, 0.5f);
    game.Play(0.4);
    // The start is written during the delay already, but does not count as an update.
    EXPECT_EQ(text->text, "1,000,000");
    EXPECT_EQ(updates, 0);
    game.Play(0.6);
    // Texts are compared letter by letter. This orders them like numbers here, as they have the
    // same length and commas in the same places.
    EXPECT_GT(text->text, "1,500,000");
    EXPECT_LT(text->text, "2,000,000");
    EXPECT_GT(updates, 20);
    EXPECT_EQ(ends, "");
    game.Play(0.6);
    EXPECT_EQ(ends, "2,000,000;");

    ticker->StartTick(5, 5, 0.5f);
    game.Play(0.6);
    EXPECT_EQ(ends, "2,000,000;5;") << "also when there is nothing to count";
}

TEST_F(NumberTick, WritesEachStepInItsForm) {
    ticker->StartTickWithKM(12'345, 12'345'678, 1, 0, false);
    EXPECT_EQ(text->text, "12K");
    game.Play(1.1);
    EXPECT_EQ(text->text, "12M");
    ticker->StartTickAddHead("+", 0, 2'500, 1);
    EXPECT_EQ(text->text, "+0");
    game.Play(1.1);
    EXPECT_EQ(text->text, "+2,500");
}

TEST_F(NumberTick, EndsAtOnceWhenThePlayerWantsToGoOn) {
    // Nothing has started yet: this leaves the text empty and must not tell an end.
    ticker->StopTick();
    EXPECT_EQ(text->text, "");
    ticker->StartTickAddHead("+", 0, 2'500, 1, 1);
    // Comes during the delay of one second and still writes the final number with its head.
    ticker->StopTickHead();
    EXPECT_EQ(text->text, "+2,500");
    EXPECT_EQ(ends, "+2,500;");
    ticker->StartTickAddHead("+", 0, 2'500, 1);
    // Unlike StopTickHead, this leaves the text without the plus, though the end handler has seen
    // it with one.
    ticker->StopTick();
    EXPECT_EQ(text->text, "2,500");
    game.Play(2);
    EXPECT_EQ(ends, "+2,500;+2,500;") << "once each";
}

// An older count that ends first neither writes to the text nor keeps the newer one from being stopped.
TEST_F(NumberTick, LeavesTheTextToTheNewestCount) {
    ticker->StartTick(0, 100, 0.5f);
    game.Play(0.2);
    ticker->StartTick(1'000'000, 2'000'000, 2);
    game.Play(0.5);
    // The older count was due at 0.5 seconds and has told its end by now, while the newer one goes
    // on.
    EXPECT_GT(ends, "1,000,000");
    ticker->StopTick();
    EXPECT_EQ(text->text, "2,000,000");

    ends.clear();
    ticker->completeHandler.Add(text, [this](NumberTickHandler& of) {
        // True after the first end alone, or each end would start another count. The fixture's
        // handler was added earlier and must run first, since it fills ends.
        if (ends == "7;")
            of.StartTick(10, 20, 1);
    });
    ticker->StartTick(0, 7, 1);
    ticker->StopTick();
    EXPECT_EQ(text->text, "10") << "the next one, which a handler has started";
    ticker->StopTick();
    EXPECT_EQ(text->text, "20");
}

TEST(GrowingNumber, GrowsAtItsPaceOrWithinItsTime) {
    TestGame game;
    GrowingNumber* number = Node::Create("stars")->Add<GrowingNumber>();
    const struct {
        int to;
        double seconds, frame;
        int expected;
    } cases[] = {
        {50, 0.25, 1 / 64.0, 25},
        {50, 0.25, 1 / 256.0, 25}, // less than one a frame
        {50, 0.5, 1 / 64.0, 50},
        {1'000, 0.5, 1 / 64.0, 500},
        {1'000, 1, 1 / 64.0, 1'000},
        {-5, 1 / 64.0, 1 / 64.0, -5},
    };
    for (const auto& c : cases) {
        number->Set(0);
        number->AddTo(c.to);
        game.Play(c.seconds, c.frame);
        EXPECT_EQ(number->GetCurrent(), c.expected) << "case " << &c - cases;
        EXPECT_EQ(number->IsGrowing(), c.expected != c.to);
    }
    number->Set(10);
    // The second call comes before a frame has run and must add to the target, 15, not to the 10
    // still shown.
    number->Add(5);
    number->Add(5);
    game.Play(1);
    EXPECT_EQ(number->GetCurrent(), 20);
}

TEST(RollText, RollsWhatIsTooLongForItsFrame) {
    TestGame game;
    const std::map<std::string, std::string> files{{"News.json", R"({
        "size": [100, 40], "clip": true,
        "components": {"RollText": {"ScrollTransform": "", "Content": "Line", "StartDelay": 1, "EndDelay": 0.5,
            "Speed": 100}},
        "children": [{"name": "Line", "size": [0, 40], "components": {"Text": {}}}]})"}};
    game.world.content.SetReader(ReadFrom(files));
    RollText* news = Instantiate("News.json")->Get<RollText>();
    const Node& line = *news->GetNode().Children().front();
    // Of the line in its frame, whose middle is 0.
    const auto left = [&] { return line.LocalPosition().x + line.LocalRect().min.x; };
    const auto right = [&] { return line.LocalPosition().x + line.LocalRect().max.x; };

    news->SetText("Hi");
    game.Play(1);
    // The line has no width in the template, and one of 0 would pass the next check without being
    // centred by its text.
    ASSERT_GT(line.Size().x, 0);
    EXPECT_NEAR(left(), -right(), 0.01);
    news->SetText("A line that nobody could ever read in a frame as small as this");
    game.Play(0.9);
    EXPECT_NEAR(left(), -50, 0.01);
    // The seconds it takes to roll what does not fit into the frame of 100, at a speed of 100.
    const double roll = (line.Size().x - 100) / 100;
    game.Play(0.1 + roll / 2);
    EXPECT_LT(left(), -60);
    EXPECT_GT(right(), 60);
    // This is 0.3 seconds into the wait of 0.5 at the end, with the right edge at that of the
    // frame. The next play ends within the first wait of a new round.
    game.Play(roll / 2 + 0.3);
    EXPECT_NEAR(right(), 50, 0.01);
    game.Play(0.5);
    EXPECT_NEAR(left(), -50, 0.01) << "once more";
}

} // namespace
