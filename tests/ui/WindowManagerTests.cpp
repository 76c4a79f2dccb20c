/*
 * Checks in which order windows open, give way and close, first with bare WindowInfo records and
 * then with pop-ups that are loaded, faded and touched. The records' callbacks write into one
 * string, +a for an opening and -a for a forced close, and a listener adds "all" when the manager
 * reports that none is left. So a single comparison shows the whole sequence, including events
 * that came too often. Pop-up tests read what is drawn and what a touch would hit as time goes on.
 */
#include "ui/windows/WindowManager.h"

#include "engine/core/Template.h"
#include "engine/view/DrawOrder.h"
#include "engine/view/Graphic.h"
#include "events/SceneEvents.h"
#include "framework/TovrelEventManager.h"
#include "tests/TestContent.h"
#include "tests/TestGame.h"
#include "ui/windows/PopUpControler.h"
#include "ui/windows/UIManager.h"

#include <gtest/gtest.h>

#include <cmath>

namespace {

struct Windows : testing::Test, TestGame {
    struct Listener : engine::Object {
        explicit Listener(std::string& seen) : seen(seen) {
            TovrelEventManager::instance().AddListener(this, &Listener::OnAllClosed);
        }
        void OnAllClosed(const AllPopWindowsCloseEvent&) { seen += " all"; }
        std::string& seen;
    };

    // The record lives on the heap, so the reference stays valid while the vector grows. Only the
    // pointer to the name is captured, hence it must be a string literal or live as long. Close is
    // left empty: such a window does not answer the back key.
    WindowInfo& Make(const char* name) {
        WindowInfo& window = *made.emplace_back(std::make_unique<WindowInfo>());
        window.Open = [this, name] { seen += std::string("+") + name; };
        window.ForceToCloseImmediately = [this, name] { seen += std::string("-") + name; };
        return window;
    }

    WindowManager& windows = WindowManager::Instance();
    std::vector<std::unique_ptr<WindowInfo>> made;
    std::string seen;
    // Comes last, for it keeps a reference to seen, which must exist before it and outlive it.
    Listener listener{seen};
};

TEST_F(Windows, TakeTurns) {
    WindowInfo &a = Make("a"), &b = Make("b"), &c = Make("c");
    for (WindowInfo* window : {&a, &b, &c})
        windows.ApplyToOpen(*window);
    windows.SetAsFirstWindow(c);
    windows.SetAsFirstWindow(a); // is open already
    windows.TellClosed(a);
    windows.TellClosed(c);
    EXPECT_EQ(seen, "+a+c+b");
    windows.TellClosed(b);
    EXPECT_EQ(seen, "+a+c+b all");
    EXPECT_FALSE(windows.IsThereOpeningWindow());
}

TEST_F(Windows, MayCloseAsSoonAsTheyOpen) {
    WindowInfo &a = Make("a"), &b = Make("b"), &c = Make("c");
    // These two end inside their own Open, while the manager is still at work on the queue. It has
    // to go on to the next one and to report the end once, not once for each window.
    for (WindowInfo* window : {&b, &c})
        window->Open = [this, window] { windows.TellClosed(*window); };
    for (WindowInfo* window : {&a, &b, &c})
        windows.ApplyToOpen(*window);
    windows.TellClosed(a);
    EXPECT_EQ(seen, "+a all");
}

TEST_F(Windows, GiveWayToOneThatCannotWait) {
    WindowInfo &a = Make("a"), &b = Make("b"), &question = Make("?");
    windows.ApplyToOpen(a);
    windows.ApplyToOpen(b);
    windows.ApplyToOpen(question, /*overLap=*/true);
    EXPECT_EQ(seen, "+a-a+?") << "the forced one does not come back";
    windows.TellClosed(question);
    EXPECT_EQ(seen, "+a-a+?+b");
    // Names a window that is not the open one. The manager answers by forcing b shut, hence -b,
    // and reports that none is left.
    windows.TellClosed(a); // it is not open, so nothing is as it should be
    EXPECT_EQ(seen, "+a-a+?+b-b all");
}

TEST_F(Windows, FollowTheBackKeyIfTheyCan) {
    WindowInfo &a = Make("a"), &b = Make("b");
    bool canClose = false;
    a.Close = [&](const Callback<bool>& end) { end(canClose); };
    windows.ApplyToOpen(a);
    windows.ApplyToOpen(b);
    windows.BackWindow();
    EXPECT_EQ(seen, "+a");
    canClose = true;
    windows.BackWindow();
    EXPECT_EQ(seen, "+a+b");
    windows.BackWindow(); // this one has no answer to the key
    EXPECT_EQ(seen, "+a+b");
}

TEST_F(Windows, ForgetThoseThatAreGone) {
    WindowInfo& a = Make("a");
    Make("b");
    WindowInfo& c = Make("c");
    windows.ApplyToOpen(a);
    windows.ApplyToOpen(*made[1]);
    windows.ApplyToOpen(c);
    // Destroys b while it waits in the queue. No reference to it was kept above, since that would
    // dangle from here on.
    made[1] = nullptr;
    windows.TellClosed(a);
    EXPECT_EQ(seen, "+a+c");
}

TEST_F(Windows, MayStandAboveTheQueueAndLetItGoOn) {
    WindowInfo &a = Make("a"), &b = Make("b"), &c = Make("c"), &d = Make("d");
    b.Close = [](const Callback<bool>& end) { end(true); };
    windows.ApplyToOpen(a);
    // b opens beside the queue, so the end of a still lets c open, and c then lies on top of b.
    // The back key goes to the topmost one: c must close before b can.
    windows.OpenAbove(b);
    windows.ApplyToOpen(c);
    windows.ApplyToOpen(d);
    windows.Withdraw(d);
    windows.TellClosed(a);
    windows.BackWindow();
    EXPECT_EQ(seen, "+a+b+c") << "c has no answer to the key, and covers b";
    c.Close = b.Close;
    windows.BackWindow();
    EXPECT_EQ(seen, "+a+b+c") << "b is open";
    windows.BackWindow();
    EXPECT_EQ(seen, "+a+b+c all");

    windows.ApplyToOpen(a);
    // A window may open another one while it is forced shut. b is then open when the clearing
    // ends, so "all" has to wait until b has closed.
    a.ForceToCloseImmediately = [&] { windows.OpenAbove(b); };
    windows.ClearAllWindows();
    EXPECT_EQ(seen, "+a+b+c all+a+b") << "one is open";
    windows.TellClosed(b);
    EXPECT_EQ(seen, "+a+b+c all+a+b all");
}

// All that is left of a window that closes is its picture.
TEST_F(Windows, ComeAndGoInMotion) {
    const std::map<std::string, std::string> files{{"Window.json", R"({
        "anchorMax": [1, 1], "components": {"PopUpControler": {}, "Image": {"sprite": "dark"}},
        "children": [{"name": "Frame", "size": [900, 500], "components": {"Image": {"sprite": "frame"}}}]})"}};
    world.content.SetReader(ReadFrom(files));
    PopUpControler& window = *UIManager::Instance().ShowPopup<PopUpControler>("Window");
    const engine::Node& frame = *window.GetNode().Find("Frame");
    // Multiplies the item's own alpha, its fade and its colour: full opacity is 1 * 1 * 255 / 25.5
    // = 10. Nothing drawn gives an empty string, which differs from "0 ".
    const auto drawn = [this] {
        std::string alphas; // of the dark and the frame, in tenths
        for (const engine::DrawItem& item : FindVisible(world))
            alphas += std::to_string(std::lround(
                          item.alpha * item.fade.alpha * static_cast<float>(item.graphic->color.a) / 25.5f)) +
                " ";
        return alphas;
    };
    EXPECT_EQ(drawn(), "0 0 ");
    EXPECT_FLOAT_EQ(frame.GetNudge().scale, 0.8f);
    float largest = 0;
    for (int i = 0; i < 17; ++i) {
        Play(1 / 60.0);
        largest = std::max(largest, frame.GetNudge().scale);
    }
    EXPECT_EQ(drawn(), "10 10 ");
    EXPECT_FLOAT_EQ(frame.GetNudge().scale, 1);
    EXPECT_GT(largest, 1.01f);

    window.Close();
    EXPECT_EQ(drawn(), "10 10 ");
    EXPECT_FALSE(windows.IsThereOpeningWindow() || window.GetNode().IsActive() || HitTest(world, {}));
    Play(0.17);
    EXPECT_TRUE(drawn().ends_with(" 0 ")) << drawn();
    // Opens in the middle of the fade-out: the dark goes on from the alpha it still has and does
    // not start at 0 again.
    window.Open(); // before the dark is gone
    EXPECT_FALSE(drawn().starts_with("0 ")) << drawn();
    EXPECT_TRUE(HitTest(world, {}));
    Play(0.3);
    window.Close();
    Play(0.21);
    EXPECT_EQ(drawn(), "");

    window.Open();
    windows.ClearAllWindows();
    EXPECT_EQ(drawn(), "") << "one that is forced shut is gone at once";
}

TEST_F(Windows, TakeNoTouchesWhileTheirPicturesLoad) {
    const std::map<std::string, std::string> files{{"Window.json", R"({
        "components": {"PopUpControler": {}},
        "children": [{"name": "Buy", "size": [90, 50], "components": {"Image": {"sprite": ""}, "Button": {}}}]})"}};
    world.content.SetReader(ReadFrom(files));
    // SDL reads the variable when video starts, so it has to be set before the screen opens.
    setenv("SDL_VIDEODRIVER", "offscreen", 1);
    world.screen.Open("test");
    PopUpControler& window = *UIManager::Instance().ShowPopup<PopUpControler>("Window");
    const engine::Node* buy = window.GetNode().Find("Buy");
    EXPECT_TRUE(HitTest(world, {}) == buy && !world.input.TargetAt({}));
    while (buy->GetNudge().alpha < 1)
        Play(1 / 60.0);
    EXPECT_EQ(world.input.TargetAt({}), buy);

    window.Close();
    Play(0.3);
    window.Open();
    window.Close(); // before it has come
    window.Open();
    while (buy->GetNudge().alpha < 1)
        Play(1 / 60.0);
    EXPECT_EQ(world.input.TargetAt({}), buy);
}

TEST_F(Windows, AreMadeAnewAfterTheyHaveHadTheirTime) {
    const std::map<std::string, std::string> files{
        {"Question.json", R"({"components": {"YesOrNoPopUpControler": {}}})"}};
    world.content.SetReader(ReadFrom(files));
    const auto ask = [] { return UIManager::Instance().ShowPopup<YesOrNoPopUpControler>("Question"); };
    const engine::Ref<YesOrNoPopUpControler> first = ask();
    first->OnYesClick();
    // first is still fading away, and a new question must not get hold of it. The Ref turns null
    // once its object is gone, which is checked after 0.3 seconds.
    const engine::Ref<YesOrNoPopUpControler> second = ask();
    EXPECT_NE(first, second);
    Play(0.3);
    EXPECT_FALSE(first);
    EXPECT_TRUE(second && second->GetNode().IsActive());
}

TEST_F(Windows, PopUpEachTimeTheyAreShown) {
    const std::map<std::string, std::string> files{{"Window.json", R"({
        "components": {"PopUpControler": {}, "PopUpPopAnim": {"TargetTransform": "Frame"}},
        "children": [{"name": "Frame", "scale": [0.8, 0.8]}]})"}};
    world.content.SetReader(ReadFrom(files));
    UIManager& manager = UIManager::Instance();
    manager.ClosePopup<PopUpControler>("Window"); // there is none yet
    for (int i = 0; i < 2; ++i) {
        const PopUpControler* window = manager.ShowPopup<PopUpControler>("Window");
        const engine::Node& frame = *window->GetNode().Find("Frame");
        // A tenth of the 0.8 in the layout. The second pass shows that the animation starts from
        // the layout's scale again, not from what the first has left.
        EXPECT_FLOAT_EQ(frame.GetPlace().scale.x, 0.08f);
        float largest = 0;
        for (int frames = 0; frames < 20; ++frames) {
            Play(1 / 60.0);
            largest = std::max(largest, frame.GetPlace().scale.x);
        }
        EXPECT_FLOAT_EQ(largest, 1.05f);
        EXPECT_FLOAT_EQ(frame.GetPlace().scale.x, 0.8f);
        manager.ClosePopup<PopUpControler>("Window");
        EXPECT_FALSE(window->GetNode().IsActive());
        EXPECT_FALSE(windows.IsThereOpeningWindow());
    }
}

} // namespace
