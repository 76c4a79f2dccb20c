/*
 * Plays a whole game from an empty save folder and checks how its windows behave around rounds,
 * scene changes and each other. Most tests open something through the manager, play a number of
 * frames, and then look for the view in the node tree, because windows open and close in motion
 * over several frames. Coin events are recorded from the start, which shows when won credits are
 * counted and that they are counted once. The two tests at the end do without this fixture and
 * build a small world from templates of their own.
 */
#include "ui/windows/PopWindowManager.h"

#include "activities/icons/OverLayView.h"
#include "engine/core/Node.h"
#include "engine/core/Template.h"
#include "engine/view/Button.h"
#include "engine/view/Image.h"
#include "engine/view/Text.h"
#include "events/CreditsEvents.h"
#include "framework/PopViewManager.h"
#include "framework/UIUtility.h"
#include "lobby/ChangCasinosRoom.h"
#include "lobby/rules/HourBonusManager.h"
#include "progress/levels/LevelUpPopView.h"
#include "progress/rewards/CommonRewardsTipsUI.h"
#include "progress/rewards/RewardPopView.h"
#include "progress/rules/RewardNode.h"
#include "progress/rules/UserLevelSystem.h"
#include "shell/tester/OpenView.h"
#include "tests/GameRun.h"
#include "tests/OnlineGame.h"
#include "tests/TestContent.h"
#include "ui/widgets/MaskForceClick.h"
#include "ui/windows/NoCollectionErrorObject.h"
#include "ui/windows/SimpleTipView.h"
#include "ui/windows/UIManager.h"
#include "ui/windows/WarningLayer.h"
#include "ui/windows/WindowManager.h"
#include "userdata/CreditsManager.h"
#include "utility/StringUtility.h"

#include <gtest/gtest.h>

#include <filesystem>
#include <functional>

using namespace engine;

namespace {

// Looks through the roots of the current world and returns the first match, or null if there is
// none. The result is a Ref, which turns false once the view is destroyed; several tests rely on
// that to see a window go.
template <class T>
Ref<T> FindView() {
    for (const Node* root : World::Current().Roots()) {
        if (T* found = root->GetBelow<T>())
            return found;
    }
    return nullptr;
}

// A new player's game, in the first machine.
struct PopWindows : testing::Test {
    // Windows that opened at the start are cleared, so that a test finds just those it asks for.
    PopWindows() {
        WindowManager::Instance().ClearAllWindows();
        run.PlayFrames(2);
    }
    // Emptying the folder before the game is built makes the player a new one. What an earlier
    // test saved would otherwise be loaded.
    static std::string NewFolder() {
        const std::string folder = testing::TempDir() + "popwindows";
        std::filesystem::remove_all(folder);
        return folder;
    }

    // Comes first because the manager below is taken from the running game.
    GameRun run{NewFolder()};
    PopWindowManager& manager = *PopWindowManager::Instance();
    Heard<CollectingCoinsEffectEvent> coins;
};

TEST_F(PopWindows, ListWhatWasWonAndCountTheCreditsHoweverTheListGoes) {
    std::vector<RewardNode> rewards(6);
    for (int i = 0; i < 3; ++i)
        rewards[i].SetAsCreditsReward(100 * (i + 1));
    rewards[3].RewardType = RewardType::VipExp;
    rewards[3].RewardValue = 1500;
    rewards[3].RewardDesc = "VIP POINTS";
    rewards[4].RewardType = RewardType::CollectCardPackage;
    rewards[4].RewardValue = 7; // its id
    rewards[4].RewardDesc = "CARDS";
    rewards[5] = rewards[4];
    // Climbs from the grid to its parent and joins the texts found below it, so one string shows
    // both the order and the wording of the entries.
    const auto readList = [] {
        std::vector<Text*> texts;
        FindView<CommonRewardsTipsUI>()
            ->GetNode()
            .GetBelow<CommonRewardsTipsGridView>()
            ->GetNode()
            .Parent()
            ->GetAllBelow(texts);
        std::string list;
        for (const Text* text : texts)
            list += text->text + ";";
        return list;
    };

    manager.PopCommonRewardsTips(rewards, "MISSION DONE", /*merge=*/true);
    run.PlayFrames(1);
    // Merging adds up the credits, 100 + 200 + 300 = 600, and counts the two packages as 2. Their
    // value of 7 is an id and must not be added or shown.
    EXPECT_EQ(readList(), "600;600 CREDITS;1,500;VIP POINTS;2;CARDS;");
    // The first list is still open and has to give way at once. Its credits are counted at that
    // moment, which is the one event expected below.
    manager.PopCommonRewardsTips(rewards, "MISSION DONE", /*merge=*/false); // can't wait
    EXPECT_EQ(coins.events.size(), 1u);
    run.PlayFrames(30);
    EXPECT_EQ(
        readList(), "100;100 CREDITS;200;200 CREDITS;300;300 CREDITS;1,500;VIP POINTS;1;CARDS;1;CARDS;");
    // Leaving the machine cuts the second list short, and its credits must be counted as well: two
    // lists, two events.
    run.EnterLobby();
    EXPECT_EQ(coins.events.size(), 2u);
    run.PlayFrames(30);
    EXPECT_FALSE(FindView<CommonRewardsTipsUI>());

    manager.PopCommonRewardsTips({rewards[3]}, "", /*merge=*/true);
    FindView<CommonRewardsTipsUI>()->Close();
    EXPECT_EQ(coins.events.size(), 2u) << "there were no credits";
}

// Levels gained during a spin wait for the end of the round, and those gained while a window is
// open wait for that window. Coins are counted on confirming, not on opening.
TEST_F(PopWindows, CelebrateLevelsBetweenRoundsAndLoseNone) {
    // One level after the other, each in an event of its own. Those with a window are 3, 5 and 8.
    const auto riseTo = [](int level) {
        UserLevelSystem& levels = UserLevelSystem::Instance();
        while (levels.Level() < level)
            levels.AddLevelXP(levels.NextUserLevelConfigData().RequiredXP, /*save=*/false);
    };
    // Returns an empty string while no such window is open, so one comparison covers both the
    // window and its number.
    const auto shownLevel = [] {
        const Ref<LevelUpPopView> window = FindView<LevelUpPopView>();
        return window ? window->GetNode().Find("Window/Star/Number")->Get<Text>()->text : "";
    };
    const auto collect = [&] {
        FindView<LevelUpPopView>()->OnConfirm();
        run.PlayFrames(20);
    };

    Machine().SpinButtonLongPressed(); // auto spin
    run.PlayFrames(10);
    riseTo(4);
    EXPECT_TRUE(manager.WillPopLevelUp());
    EXPECT_EQ(shownLevel(), "") << "the reels are turning";
    run.EndRound();
    // The player is at level 4 by now, but the window belongs to level 3, the last one that has a
    // window.
    EXPECT_EQ(shownLevel(), "3");
    run.PlayFrames(90);
    EXPECT_EQ(Machine().State, MachineState::Idle) << "auto spin waits for the player";
    EXPECT_TRUE(coins.events.empty());
    collect();
    EXPECT_EQ(coins.events.size(), 1u);
    EXPECT_EQ(shownLevel(), "");
    run.PlayFrames(20);
    // Confirming gives the machine back to auto spin, which goes on without another press.
    EXPECT_EQ(Machine().State, MachineState::Spinning);
    run.EndRound();

    run.EnterLobby();
    WindowManager::Instance().ClearAllWindows();
    run.PlayFrames(20);
    riseTo(5);
    run.PlayFrames(1);
    EXPECT_EQ(shownLevel(), "5") << "no round is running";
    // Passes 6 and 7, which have no window, and reaches 8 while the window of 5 is still open. The
    // new one has to queue up behind it.
    riseTo(8);
    run.PlayFrames(30);
    EXPECT_EQ(shownLevel(), "5");
    collect();
    EXPECT_EQ(shownLevel(), "8");

    // The text is read while the window is open and then compared with what the bonus really pays,
    // taken as the difference in credits before and after.
    const std::string promised =
        FindView<LevelUpPopView>()->GetNode().FindDeep("HourBonus")->Find("Value")->Get<Text>()->text;
    const std::uint64_t before = CreditsManager::Instance().Credits();
    HourBonusManager::Instance().GetReward();
    EXPECT_EQ(
        promised, StringUtility::ConvertDigitalULongToString(CreditsManager::Instance().Credits() - before));
}

// Three pictures but two texts are passed, and two items appear. After the confirmation the clip
// still has to run: two frames later the callback has not come, ten more and it has come once and
// the view is gone.
TEST_F(PopWindows, ShowRewardsUntilTheirClipHasHiddenThem) {
    int calls = 0;
    manager.TryPopRewardPopView(
        {"Images/UI/coin", "Images/UI/coin", "Images/UI/coin"}, {"100", "x3"}, 300, [&] {
            ++calls;
            // The callback comes before the coins are counted, so the event must not have been
            // raised yet.
            EXPECT_TRUE(coins.events.empty());
        });
    const Ref<RewardPopView> view = FindView<RewardPopView>();
    std::vector<RewardPopItem*> items;
    view->GetNode().GetAllBelow(items);
    EXPECT_EQ(items.size(), 2u);
    run.PlayFrames(10);
    view->OnConfirmClick();
    run.PlayFrames(2);
    EXPECT_EQ(calls, 0);
    run.PlayFrames(10);
    EXPECT_EQ(calls, 1);
    EXPECT_FALSE(view);
    ASSERT_EQ(coins.events.size(), 1u);
    EXPECT_EQ(coins.events[0].TargetCredits, -1) << "what the player has";
}

TEST_F(PopWindows, CloseTheWarningOnceItIsRead) {
    const Ref<WarningLayer> warning = WarningLayer::ShowWarningLayer("Wait");
    run.PlayFrames(10);
    // The second click falls into the closing motion and must neither fail nor start it over.
    for (int i = 0; i < 2; ++i)
        warning->GetNode().GetBelow<Button>()->Click();
    run.PlayFrames(3);
    EXPECT_TRUE(warning) << "it goes in motion";
    run.PlayFrames(20);
    EXPECT_FALSE(warning);
}

TEST_F(PopWindows, LeaveTheBackKeyFreeIfTheSceneChangesWhileOneCloses) {
    UIManager::Instance().OpenScoreAppUi();
    run.PlayFrames(30);
    // The first press starts the closing motion, and the scene changes before it ends. If the
    // half-closed window stayed registered, the second press would go to it and the machine would
    // not be left.
    run.PressBackKey();
    run.PlayFrames(2);
    EXPECT_TRUE(WindowManager::Instance().IsThereOpeningWindow()) << "it goes in motion";
    run.Enter("M56");
    run.PressBackKey();
    run.PlayFrames(60);
    EXPECT_TRUE(ScenesController::Instance().IsInMainMapScene());
}

TEST_F(PopWindows, ShowTheScreenInMiniatureAsItIsNow) {
    const Ref<Node> view = OpenView("Common/SmallWindows");
    Image* cover = Node::Create("Cover")->Add<Image>();
    // Larger than the screen and one layer above the view, so the middle of the screen has the
    // cover's colour while the miniature is made.
    cover->GetNode().SetSize({4000, 4000});
    for (Node* node : {view.Get(), &cover->GetNode()})
        node->hasLayer = true;
    view->layer = 200;
    cover->GetNode().layer = 201;
    World& world = World::Current();
    // Two colours are needed: a miniature made just once would pass with red and still be red when
    // blue is expected.
    for (const Color color : {Color{255, 0, 0}, Color{0, 0, 255}}) {
        cover->color = color;
        run.PlayFrames(6);
        // With the cover out of the way, the middle pixel comes from the miniature below it.
        cover->GetNode().SetActive(false);
        const Picture screen = world.screen.Capture(); // with the miniature as it was last made
        EXPECT_EQ(screen.At(screen.width / 2, screen.height / 2), color);
        cover->GetNode().SetActive(true);
    }
    view->Destroy();
    run.PlayFrames(1);
    // The miniature's atlas entry belongs to the view and must go with it.
    EXPECT_FALSE(world.atlas.Exists("SmallWindows"));
}

TEST_F(PopWindows, KeepEntrancesOfEventsForTheLobby) {
    const Ref<Node> icon = Node::Create("Icon"), fixed = Node::Create("Fixed");
    OverLayView& overlay = *FindView<OverLayView>();
    int changes = 0;
    Object listener;
    overlay.OnRegistActivityEntrance.Add(&listener, [&] { ++changes; });
    overlay.OnUnRegistActivityEntrance.Add(&listener, [&] { ++changes; });
    // A node without a parent counts as outside the bar, which is the case before it has been
    // placed.
    const auto isInBar = [&](const Ref<Node>& node) {
        return node->Parent() && node->Parent()->Name() == "ActivityEntrances";
    };

    manager.RegisteStaticBottomObject(fixed);
    manager.RegisteActivityEntranceObject(icon, 7);
    // The same node again and a null node are both ignored: one change is heard, and the level
    // stays 7, as checked further down.
    manager.RegisteActivityEntranceObject(icon, 8);
    manager.RegisteActivityEntranceObject(nullptr, 1);
    EXPECT_EQ(changes, 1);
    EXPECT_FALSE(isInBar(icon)) << "a machine is open";
    run.EnterLobby();
    EXPECT_TRUE(isInBar(icon));
    const Ref<Node> late = Node::Create("Late");
    manager.RegisteActivityEntranceObject(late, 1);
    EXPECT_TRUE(isInBar(late));
    // The bar is sorted by level, 1 before 7, whereas the overlay's own list keeps the order of
    // registration, with the level 7 entry first.
    EXPECT_LT(late->SiblingIndex(), icon->SiblingIndex()) << "its level is lower";
    ASSERT_EQ(overlay.ActivityEntranceObjs().size(), 2u);
    EXPECT_EQ(overlay.ActivityEntranceObjs()[0].level, 7);

    run.Enter("M56");
    EXPECT_FALSE(isInBar(icon) || isInBar(late));
    EXPECT_TRUE(fixed->IsActive());
    // Destroyed without being unregistered. The next visit to the lobby has to drop it from the
    // list without a call to the listeners.
    late->Destroy();
    run.EnterLobby();
    EXPECT_TRUE(isInBar(icon));
    EXPECT_EQ(overlay.ActivityEntranceObjs().size(), 1u);
    manager.UnregisteActivityEntranceObject(icon);
    manager.UnregisteActivityEntranceObject(icon);
    // Two entrances registered and one unregistered make 3. The second removal of the same icon is
    // not heard.
    EXPECT_EQ(changes, 3);
    EXPECT_FALSE(isInBar(icon));
}

TEST_F(PopWindows, ComeBackAfterAChangeOfRoomHoweverItEnds) {
    // Clears the windows and closes the greeting, then waits, because anything left on top would
    // take the touches tested below.
    const auto enterLobby = [&] {
        run.EnterLobby();
        WindowManager::Instance().ClearAllWindows();
        if (const Ref<SimpleTipView> greeting = FindView<SimpleTipView>())
            greeting->Close();
        run.PlayFrames(30);
    };
    // Asks which node a touch at the button's position would hit. If something covers the button,
    // the answer is another node, and the result is false.
    const auto takesTouches = [](const char* path) {
        const Node* button = UIUtility::FindObj(path);
        return World::Current().input.TargetAt(button->WorldPosition()) == button;
    };
    enterLobby();
    const Node& overlay = FindView<OverLayView>()->GetNode();
    FindView<ChangCasinosRoom>()->OnChangeRoomClick();
    run.PlayFrames(10);
    EXPECT_FALSE(overlay.IsActive());
    EXPECT_FALSE(takesTouches("Top/Setting") || takesTouches("Buttons/Rooms"));
    run.PlayFrames(60);
    EXPECT_TRUE(overlay.IsActive());
    EXPECT_TRUE(takesTouches("Top/Setting") && takesTouches("Buttons/Rooms"));

    // This time the scene changes before the room has finished changing. The overlay has to come
    // back here too, and the lobby's buttons must not stay blocked on the next visit.
    FindView<ChangCasinosRoom>()->OnChangeRoomClick();
    run.Enter("M56");
    EXPECT_TRUE(overlay.IsActive());
    enterLobby();
    EXPECT_TRUE(overlay.IsActive());
    EXPECT_TRUE(takesTouches("Top/Setting") && takesTouches("Buttons/Rooms"));
}

TEST_F(PopWindows, TryAgainWithoutANetworkAsOftenAsThePlayerLikes) {
    NoCollectionErrorObject& panel = *NoCollectionErrorObject::Instance();
    int tries = 0;
    // A named std::function lets the lambda call itself: a confirmation counts a try, fails again
    // and refills the same panel. It is held by reference, so it has to outlive the panel's use of
    // it.
    const std::function<void()> fail = [&] {
        panel.ShowContent("No network");
        panel.ChangeComfirmText("Retry");
        panel.SetComfirmBtn([&] {
            ++tries;
            fail();
        });
    };
    fail();
    for (int i = 1; i <= 3; ++i) {
        run.PlayFrames(20);
        panel.OnComfirm();
        // Must not count as another try, or the total would be 2 after the first turn instead of
        // 1.
        panel.OnComfirm(); // it is on its way out
        run.PlayFrames(20);
        EXPECT_EQ(tries, i);
        EXPECT_TRUE(panel.GetNode().IsActive());
    }
    // Leaving closes the panel without calling the confirm action, so the tries stay at 3.
    panel.OnExit();
    run.PlayFrames(20);
    EXPECT_FALSE(panel.GetNode().IsActive());
    EXPECT_EQ(tries, 3);
}

TEST_F(PopWindows, GiveOneEventAPlaceInTheLobbysBar) {
    EXPECT_FALSE(manager.TryRegisterLobbyActivityEntrance(Node::Create("Early"))) << "a machine is open";
    run.EnterLobby();
    const Ref<Node> entrance = Node::Create("Entrance"), other = Node::Create("Other");
    const Node& place = *UIUtility::FindObj("BottomBarActivity/Default");
    // The place's default content is active while no event occupies it. A frame is played first,
    // since the change is seen only after an update.
    const auto isFree = [&] {
        run.PlayFrames(1);
        return place.IsActive();
    };
    EXPECT_TRUE(isFree());
    EXPECT_TRUE(manager.TryRegisterLobbyActivityEntrance(entrance));
    EXPECT_FALSE(manager.TryRegisterLobbyActivityEntrance(other));
    // It was refused above and holds no place, so removing it must leave the other entrance where
    // it is.
    manager.UnRegisterLobbyActivityEntrance(other);
    EXPECT_FALSE(isFree());

    manager.UnRegisterLobbyActivityEntrance(entrance);
    EXPECT_TRUE(entrance) << "it is its owner's";
    EXPECT_TRUE(manager.TryRegisterLobbyActivityEntrance(other));
    // Destroyed without being unregistered, and the place has to become free all the same.
    other->Destroy();
    run.PlayFrames(1);
    EXPECT_TRUE(isFree());
}

// The three buttons lie on top of each other below the mask. One press reaches both marked ones,
// "Bar" and then "Buy", but not "Other". The close comes from "Buy", whose item asks for it.
TEST(MaskForceClick, LetsOnlyMarkedButtonsBeTouched) {
    const TestGame game;
    const std::map<std::string, std::string> files{{"Room.json", R"({"size": [1920, 1080], "children": [
        {"name": "Buy", "size": [100, 100], "components": {"Image": {}, "Button": {},
          "MaskClickLayerItem": {"btn": "Buy", "closeMaskAfterClick": true}}},
        {"name": "Other", "size": [100, 100], "components": {"Image": {}, "Button": {}}},
        {"name": "Bar", "size": [100, 100], "components": {"Image": {}, "Button": {}, "MaskClickLayerItem": {"btn": "Bar"}}},
        {"name": "Mask", "size": [1920, 1080], "components": {"Image": {}, "MaskForceClick": {}}}]})"}};
    World& world = World::Current();
    world.content.SetReader(ReadFrom(files));
    Node* room = Instantiate("Room.json");
    Object listener;
    std::string heard;
    for (const char* name : {"Buy", "Other", "Bar"})
        room->Find(name)->Get<Button>()->clicked.Add(&listener, [&heard, name] { heard += name; });
    room->Find("Mask")->Get<MaskForceClick>()->shouldCloseEvent.Add(&listener, [&] { heard += " close"; });
    world.Frame(0);
    // The text is not cleared between the presses. The second spot is off the buttons, which are
    // 100 wide, so it must add nothing.
    for (const Vec2 spot : {Vec2{0, 0}, Vec2{300, 0}}) {
        world.input.Press(spot);
        world.Frame(0.1);
        world.input.Release(spot);
        world.Frame(0.1);
        EXPECT_EQ(heard, "BarBuy close");
    }
    EXPECT_EQ(
        &MaskClickLayerItem::GetFirstItemByTag(MaskClickLayerItemTag::LobbyBuyButton)->GetNode(),
        room->Find("Buy"));
}

// The server's time comes when it likes.
TEST(DailyBonusWindow, OpensInTheLobbyButNotOnTheWayToAMachine) {
    OnlineGame game;
    game.files["Views.json"] =
        R"({"components": {"PopViewManager": {"TemplateList": ["Shell/PopWindowManager.json"]}}})";
    game.files["Scenes/MainMapNew.json"] = game.files["Scenes/Game.json"] = "{}";
    Instantiate("Views.json");
    PopViewManager::Instance().Init();
    game.AskTheServerForTheTime();
    game.world.scenes.Open(ScenesController::MainMapSceneName);
    game.world.Frame(0);
    ScenesController& scenes = ScenesController::Instance();
    const WindowManager& windows = WindowManager::Instance();

    scenes.EnterGameScene();
    // The window is asked for on each frame of the loading, because the server's answer may come
    // on any of them and must not open it on the way.
    while (scenes.IsAsyncLoading()) {
        PopWindowManager::Instance()->TryPopDailyBonus();
        game.world.Frame(1 / 60.0);
    }
    EXPECT_FALSE(windows.IsThereOpeningWindow());
    scenes.EnterMainMapScene();
    // A second in the lobby leaves time for the answer to arrive before the window is asked for
    // again.
    game.Play(1);
    PopWindowManager::Instance()->TryPopDailyBonus();
    EXPECT_TRUE(windows.IsThereOpeningWindow());
}

} // namespace
