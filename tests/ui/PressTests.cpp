/*
 * Simulates touches on small views and checks what the press widgets make of them: long presses,
 * scaling, blocked input and clicks in a moving list. Input is only set by the calls to Press,
 * Move and Release; the widgets react when frames are played, so each step is followed by at least
 * one frame.
 */
#include "engine/core/Template.h"
#include "engine/view/DrawOrder.h"
#include "engine/view/Image.h"
#include "engine/widgets/ScrollView.h"
#include "tests/TestContent.h"
#include "tests/TestGame.h"
#include "ui/widgets/BlockInput.h"
#include "ui/widgets/ButtonWithScale.h"
#include "ui/widgets/LongPressEventTrigger.h"
#include "ui/widgets/MyButton.h"

#include <gtest/gtest.h>

using namespace engine;

namespace {

// The view is 200 by 100 around the point {0, 0}. So {80, 0} is still on it and {500, 0} is well
// off.
struct Press : testing::Test, TestGame {
    Press() {
        view->SetSize({200, 100});
        view->Add<Image>();
    }
    Node* view = Node::Create("view");
};

TEST_F(Press, BecomesALongOneOnceItHasLastedLongEnough) {
    LongPressEventTrigger* trigger = view->Add<LongPressEventTrigger>();
    std::string log;
    // Makes a handler that writes its name, with "!" if the trigger calls the press a long one at
    // that moment.
    const auto note = [&log](const char* what) {
        return [&log, what](const LongPressEventTrigger& of) {
            log += of.IsLongPress() ? std::string(what) + "! " : std::string(what) + " ";
        };
    };
    trigger->PointerDownEventHandler.Add(trigger, note("down"));
    trigger->LongPressEventHandler.Add(trigger, note("long"));
    trigger->PointerUpEventHandler.Add(trigger, note("up"));
    // A power of two adds up without rounding in binary, so 96 frames are exactly 1.5 seconds and
    // the threshold can be tested to the frame.
    constexpr double kFrame = 1 / 64.0;
    // Starts a new log and leaves the finger down. The extra frame is the one in which the press
    // is noticed.
    const auto hold = [&](double seconds) {
        log.clear();
        world.input.Press({0, 0});
        Play(seconds + kFrame, kFrame);
    };
    const auto lift = [&](Vec2 point) {
        world.input.Release(point);
        Play(kFrame, kFrame);
        return log;
    };
    hold(1.5);
    EXPECT_EQ(log, "down ") << "exactly the threshold is not longer";
    Play(kFrame, kFrame);
    EXPECT_EQ(log, "down long! ");
    Play(2, kFrame);
    EXPECT_EQ(lift({0, 0}), "down long! up! ");

    hold(0.2);
    EXPECT_EQ(lift({0, 0}), "down up ");

    trigger->DurationThreshold = 0.5f;
    hold(0.2);
    // The finger leaves after 0.2 seconds, below the new threshold of 0.5. The second that follows
    // must not make the press long, but the release is still heard.
    world.input.Move({500, 0});
    Play(1, kFrame);
    EXPECT_EQ(lift({500, 0}), "down up ") << "after it has slid off";

    hold(0.2);
    // Hiding the view ends the press without an "up", and showing it again must not resume the
    // count.
    view->SetActive(false);
    Play(kFrame, kFrame);
    view->SetActive(true);
    Play(1, kFrame);
    EXPECT_EQ(log, "down ") << "nobody presses any more";
}

TEST_F(Press, ScalesAViewUntilTheFingerIsGone) {
    // Starting from 0.8 shows that the view's own scale is restored, not a fixed 1.
    view->SetScale({0.8f, 0.8f, 1});
    view->Add<ButtonWithScale>();
    const auto scale = [&] {
        world.Frame(1 / 60.0);
        return view->GetPlace().scale.x;
    };
    world.input.Press({0, 0});
    EXPECT_EQ(scale(), 0.9f);
    world.input.Release({0, 0});
    EXPECT_EQ(scale(), 0.8f);
    world.input.Press({0, 0});
    EXPECT_EQ(scale(), 0.9f);
    world.input.Move({500, 0});
    EXPECT_EQ(scale(), 0.8f) << "dragged off";
    world.input.Release({500, 0});
    view->SetScale({0.3f, 0.3f, 1}); // an animation
    world.input.Move({0, 0});
    // Called for its frame, so that the pointer is seen over the view before it leaves. Without a
    // press, leaving must not bring back the old 0.8.
    scale();
    world.input.Move({500, 0});
    EXPECT_EQ(scale(), 0.3f) << "the mouse has only passed";
}

TEST_F(Press, EndsAtWhatBlocksIt) {
    Node* cover = Node::Create("cover");
    cover->SetSize({100, 100});
    cover->Add<BlockInput>();
    EXPECT_EQ(HitTest(world, {0, 0}), cover);
    // The cover reaches 50 from the middle, so 80 is beside it but still on the view.
    EXPECT_EQ(HitTest(world, {80, 0}), view);
}

// Hears what a template calls.
class PressLog : public Component {
    COMPONENT(PressLog, Component)
public:
    void Note(const std::string& what) { log += what + " "; }
    std::string log;
};
// Makes the method known by name, so that ":Note" in the template below can call it.
COMPONENT_TYPE(PressLog, OPERATION(Note))

TEST(MyButton, IgnoresAPressUnderWhichItsListHasMoved) {
    // The cell is 300 wide and lies under the finger at {0, 0}. Moved by 50, it is still there, so
    // a missing click is due to the movement and not to a finger that has left the cell.
    TestGame game;
    const std::map<std::string, std::string> files{{"List.json", R"({ "size": [400, 400],
        "components": { "Image": {}, "ScrollView": { "content": "Content", "vertical": false }, "PressLog": {} },
        "children": [ { "name": "Content", "size": [2000, 400], "anchor": [0, 0.5], "pivot": [0, 0.5],
            "children": [ { "name": "Cell", "anchor": [0, 0.5], "position": [200, 0], "size": [300, 300],
                "components": { "Image": {}, "MyButton": { "sr": "",
                    "Down": [[":Note", "down"]], "Up": [[":Note", "up"]], "Click": [[":Note", "click"]] } }
            } ] } ] })"}};
    game.world.content.SetReader(ReadFrom(files));
    Node* list = Instantiate("List.json");
    const auto press = [&](Vec2 shift) {
        std::string& log = list->Get<PressLog>()->log;
        log.clear();
        game.Play(0.1);
        game.world.input.Press({0, 0});
        game.Play(0.1);
        list->Get<ScrollView>()->SetPosition(shift);
        game.Play(0.1);
        game.world.input.Release({0, 0});
        game.Play(0.1);
        return log;
    };
    EXPECT_EQ(press({0, 0}), "down up click ");
    // Neither "up" nor "click" is heard once the list has moved during the press. The third press
    // sets the same position again, which moves nothing.
    EXPECT_EQ(press({-50, 0}), "down ");
    EXPECT_EQ(press({-50, 0}), "down up click ") << "the next press counts again";
}

} // namespace
