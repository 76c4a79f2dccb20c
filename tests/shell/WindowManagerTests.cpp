/*
 * Drives the window queue with fake windows whose callbacks append to one string, so that an
 * expected order of opening, forced closing and the final event reads as plain text. The tests
 * play the part of the windows: they hand them to the manager and later report with TellClosed,
 * which lets the next one open. The last test instead shows a real popup through UIManager and
 * measures its opening animation.
 */
#include "shell/windows/WindowManager.h"

#include "engine/core/Template.h"
#include "events/SceneEvents.h"
#include "framework/TovrelEventManager.h"
#include "shell/windows/PopUpControler.h"
#include "shell/windows/UIManager.h"
#include "tests/TestContent.h"
#include "tests/TestGame.h"

#include <gtest/gtest.h>

namespace {

struct Windows : testing::Test, TestGame {
    struct Listener : engine::Object {
        explicit Listener(std::string& seen) : seen(seen) {
            TovrelEventManager::instance().AddListener(this, &Listener::OnAllClosed);
        }
        void OnAllClosed(const AllPopWindowsCloseEvent&) { seen += " all"; }
        std::string& seen;
    };

    WindowInfo& Make(const char* name) {
        // Held by pointer so that the references handed out stay valid while the vector grows, and
        // so that a test can destroy one window alone.
        WindowInfo& window = *made.emplace_back(std::make_unique<WindowInfo>());
        window.Open = [this, name] { seen += std::string("+") + name; };
        window.ForceToCloseImmediately = [this, name] { seen += std::string("-") + name; };
        return window;
    }

    WindowManager& windows = WindowManager::Instance();
    std::vector<std::unique_ptr<WindowInfo>> made;
    std::string seen;
    // Declared after seen, to which it holds a reference, and so destroyed before it.
    Listener listener{seen};
};

TEST_F(Windows, TakeTurns) {
    WindowInfo &a = Make("a"), &b = Make("b"), &c = Make("c");
    for (WindowInfo* window : {&a, &b, &c})
        windows.ApplyToOpen(*window);
    // b was queued ahead of c; from here c has the next turn.
    windows.SetAsFirstWindow(c);
    windows.SetAsFirstWindow(a); // is open already
    windows.TellClosed(a);
    windows.TellClosed(c);
    EXPECT_EQ(seen, "+a+c+b");
    windows.TellClosed(b);
    EXPECT_EQ(seen, "+a+c+b all");
    EXPECT_FALSE(windows.IsThereOpeningWindow());
}

TEST_F(Windows, GiveWayToOneThatCannotWait) {
    WindowInfo &a = Make("a"), &b = Make("b"), &question = Make("?");
    windows.ApplyToOpen(a);
    windows.ApplyToOpen(b);
    windows.ApplyToOpen(question, /*overLap=*/true);
    EXPECT_EQ(seen, "+a-a+?") << "the forced one does not come back";
    windows.TellClosed(question);
    EXPECT_EQ(seen, "+a-a+?+b");
    windows.TellClosed(a); // it is not open, so nothing is as it should be
    EXPECT_EQ(seen, "+a-a+?+b-b all");
}

TEST_F(Windows, FollowTheBackKeyIfTheyCan) {
    WindowInfo &a = Make("a"), &b = Make("b");
    bool canClose = false;
    // Answers at once whether the window closed: on false a stays and b goes on waiting, on true b
    // gets its turn.
    a.Close = [&](const Callback<bool>& end) { end(canClose); };
    windows.ApplyToOpen(a);
    windows.ApplyToOpen(b);
    int ends = 0;
    const auto end = [&] { ++ends; };
    windows.BackWindow(end);
    EXPECT_EQ(seen, "+a");
    canClose = true;
    windows.BackWindow(end);
    EXPECT_EQ(seen, "+a+b");
    windows.BackWindow(end); // this one has no answer to the key
    EXPECT_EQ(seen, "+a+b");
    EXPECT_EQ(ends, 3);
}

TEST_F(Windows, ForgetThoseThatAreGone) {
    WindowInfo& a = Make("a");
    Make("b");
    WindowInfo& c = Make("c");
    windows.ApplyToOpen(a);
    windows.ApplyToOpen(*made[1]);
    windows.ApplyToOpen(c);
    // Destroyed while it waits, so the manager has to pass over it without calling its Open.
    made[1] = nullptr;
    windows.TellClosed(a);
    EXPECT_EQ(seen, "+a+c");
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
        // Before a frame is played the scale is a tenth of the layout's 0.8. The peak of 1.05
        // below is absolute, since 1.05 times 0.8 would be 0.84. The second pass shows that a
        // reopened window animates from the same values, not from what the first run left.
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
