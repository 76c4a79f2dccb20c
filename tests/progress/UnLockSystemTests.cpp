/*
 * Plays the lobby and checks how reaching a level leads the player through a guide to a newly
 * unlocked entrance. The fixture sets the level directly, presses controls by path and gathers
 * what OnSystemOpen announces, so a test can compare screen, state and events. Guides have an
 * order and run one at a time. Raising UserDataLoadEvent has the guides judged anew by the level
 * that is set by then.
 */
#include "events/AccountEvents.h"
#include "machine/MachineController.h"
#include "progress/rules/UnLockSystemController.h"
#include "tests/WindowGame.h"
#include "ui/scenes/ScenesController.h"
#include "ui/windows/CommonTipsController.h"
#include "ui/windows/UIManager.h"
#include "userdata/UserBasicData.h"

using namespace engine;

namespace {

struct Guides : WindowGame {
    Guides() {
        systems.OnSystemOpen.Add(&reader, [this](SystemType type) { opened.push_back(type); });
    }
    static void Reach(int level) {
        UserBasicData::Instance().SetUserLevelData({static_cast<float>(level), 0}, /*save=*/false);
    }
    // FindPressSpot throws a runtime_error for a control that cannot take the tap, and this turns
    // it into false. Other exceptions still fail the test.
    bool CanPress(const char* control) const {
        try {
            FindPressSpot(control, PressKind::Tap);
            return true;
        } catch (const std::runtime_error&) {
            return false;
        }
    }
    // Hides WindowGame::IsOpen, which asks for a window, so the tests have to name that one in
    // full.
    bool IsOpen() const { return systems.IsGuidedSystem(SystemType::UnlockQuest); }

    UnLockSystemController& systems = UnLockSystemController::Instance();
    std::vector<SystemType> opened;
};

TEST_F(Guides, LeadToTheEntranceOnceItsLockHasBroken) {
    Reach(4);
    Press("Quest/Lock"); // which tells the level
    Node* lock = FindPressSpot("Quest/Lock", PressKind::Tap).node;
    // A point 2 units inside the corner of the lock's parent, so the hit shows that the lock
    // covers the entrance up to its edge.
    const Vec2 edge = lock->Parent()->ToWorld().Apply(lock->Parent()->LocalRect().min + Vec2{2, 2});
    EXPECT_EQ(world.input.TargetAt(edge), lock) << "nothing gets past it";
    EXPECT_TRUE(WindowGame::IsOpen(""));
    Reach(5);
    Play(0.5);
    EXPECT_TRUE(WindowGame::IsOpen("GuideUnlockSystem"));
    // The state is set as soon as the guide begins, while OnSystemOpen follows only at its end.
    EXPECT_TRUE(IsOpen()) << "should the game be killed now";
    EXPECT_FALSE(CanPress("Collect"));
    // Neither going back nor a tap this early may end the guide. The same tap counts two seconds
    // later.
    PressBack();
    Press("GuideClick");
    EXPECT_TRUE(WindowGame::IsOpen("GuideUnlockSystem")) << "the lock is still whole";
    EXPECT_TRUE(opened.empty());
    Play(2);
    Press("GuideClick");
    EXPECT_EQ(opened, std::vector{SystemType::UnlockQuest});
    EXPECT_TRUE(WindowGame::IsOpen(""));
    EXPECT_TRUE(CommonTipsController::Instance().TryConfirm());
    Play(0.5);
    Press("Quest");
    EXPECT_TRUE(CommonTipsController::Instance().TryConfirm());

    Reach(4); // somebody else, for whom the lock is whole again
    TovrelEventManager::instance().Raise(UserDataLoadEvent());
    Play(0.1);
    // The same node has to come back, with alpha and scale at 1 whatever the breaking has left in
    // them.
    EXPECT_EQ(FindPressSpot("Quest/Lock", PressKind::Tap).node, lock);
    EXPECT_EQ(lock->Find("Level")->alpha, 1);
    EXPECT_EQ(lock->Find("Padlock")->GetPlace().scale.x, 1);
}

TEST_F(Guides, LeaveTheEntranceOpenHoweverTheyEnd) {
    Reach(5);
    Play(0.5);
    WindowManager::Instance().ClearAllWindows();
    Play(0.1);
    EXPECT_EQ(opened, std::vector{SystemType::UnlockQuest});
    EXPECT_TRUE(CanPress("Quest"));
    // Beginning another guide shows that the one whose window was cleared no longer holds the
    // single place.
    systems.AddGuideQueue(SystemType::UnlockBingo);
    Reach(10);
    EXPECT_TRUE(systems.TryGuideSystem(SystemType::UnlockBingo)) << "the next one can come";
}

TEST_F(Guides, WaitForTheLobbyToBeAtRest) {
    UIManager::Instance().OpenQuitGameUI();
    Reach(5);
    Play(0.5);
    EXPECT_FALSE(IsOpen());
    MachineController::Instance().SetMachineName("M56");
    ScenesController::Instance().EnterGameScene(); // where the window doesn't come along
    Play(0.05);
    EXPECT_FALSE(WindowGame::IsOpen("QuitGameUI"));
    EXPECT_FALSE(IsOpen()) << "nobody would have seen it";
}

TEST_F(Guides, ComeInTheirOrderAndAgainForPlayersWhoWereNotAsFar) {
    const auto quest = SystemType::UnlockQuest, treasure = SystemType::UnlockTreasure;
    UIManager::Instance().OpenQuitGameUI(); // the entrance begins none by itself
    systems.AddGuideQueue(treasure);
    EXPECT_FALSE(systems.TryGuideSystem(quest));
    Reach(15);
    // The level is high enough for both, but the quest comes first in the order.
    EXPECT_FALSE(systems.TryGuideSystem(treasure));
    EXPECT_TRUE(systems.TryGuideSystem(quest));
    EXPECT_FALSE(systems.TryGuideSystem(treasure)) << "one at a time";
    // Ending a guide that is not running must leave the running one alone.
    systems.OnOpenGuideSystem(treasure);
    EXPECT_TRUE(systems.IsGuiding(quest));
    systems.OnOpenGuideSystem(quest);
    EXPECT_TRUE(systems.TryGuideSystem(treasure));

    // Far enough for the quest but not for the treasure, whose running guide is dropped without an
    // announcement.
    Reach(7);
    TovrelEventManager::instance().Raise(UserDataLoadEvent());
    EXPECT_TRUE(systems.IsGuidedSystem(quest));
    EXPECT_FALSE(systems.IsGuidedSystem(treasure) || systems.IsGuiding(treasure));
    EXPECT_EQ(opened, std::vector{quest});
    Reach(15);
    EXPECT_TRUE(systems.TryGuideSystem(treasure));
}

} // namespace
