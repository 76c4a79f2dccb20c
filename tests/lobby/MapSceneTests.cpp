/*
 * Plays the lobby as a player would, with touches, the back key and waiting, and checks what its
 * scene shows. Enter loads the content and opens the scene, so it comes before anything that looks
 * at the lobby. From there events and managers change the state, and the Play calls give curtains,
 * scrolling and windows the time they need before the result is read. The last two tests start a
 * whole game run instead and compare the jackpots on the machines with the manager that pays them.
 */
#include "assets/MachineAssetManager.h"
#include "config/RemoteMachineVersionConfig.h"
#include "core/features/JackpotManagerNew.h"
#include "engine/core/Bundle.h"
#include "engine/core/Files.h"
#include "engine/core/Node.h"
#include "engine/core/World.h"
#include "engine/view/Image.h"
#include "engine/view/Text.h"
#include "engine/view/TouchTarget.h"
#include "events/LobbyEvents.h"
#include "events/SocialEvents.h"
#include "framework/PopViewManager.h"
#include "framework/UIUtility.h"
#include "lobby/MapSceneNew.h"
#include "lobby/machines/MapMachineController.h"
#include "lobby/machines/MapMachineScrollView.h"
#include "lobby/rules/MachineUnlockManager.h"
#include "progress/rules/UserLevelSystem.h"
#include "progress/rules/VIPSystem.h"
#include "shell/windows/BackButtonManager.h"
#include "tests/GameRun.h"
#include "tests/TestGame.h"
#include "ui/scenes/ScenesController.h"
#include "ui/windows/CommonTipsController.h"
#include "ui/windows/PopUpControler.h"
#include "ui/windows/PopWindowManager.h"
#include "ui/windows/WarningLayer.h"
#include "ui/windows/WindowManager.h"
#include "userdata/FavouriteMachineManager.h"
#include "userdata/UserDeviceLocalData.h"
#include "userdata/UserMachineData.h"
#include "utility/StringUtility.h"

#include <gtest/gtest.h>

#include <set>

using namespace engine;

namespace {

struct Lobbies : testing::Test, TestGame {
    // The reader must be set before the first scene opens, since the scenes read their tables
    // through it. The start scene gets one frame and the pop-ups are set up before the lobby
    // appears.
    void Enter(bool hasVipMachines) {
        const auto builtIn = Content::From(Bundle::Open(BUILD_FOLDER "/content/resources.bundle"));
        world.content.SetReader([builtIn, hasVipMachines](const std::string& path) {
            std::optional<std::string> file = builtIn(path);
            // Turns the VIP machines into ones of another type, so that no machine is left for
            // their room. "\tVip\t" has the five characters replaced here, and as the new text
            // doesn't contain it the loop comes to an end.
            if (!hasVipMachines && path.ends_with("MachineUnlockSetting.tsv")) {
                for (std::size_t type; (type = file->find("\tVip\t")) != file->npos;)
                    file->replace(type, 5, "\tTiny\t");
            }
            return file;
        });
        world.scenes.Open("StartLoading");
        world.Frame(0);
        PopViewManager::Instance().Init();
        world.scenes.Open("MainMapNew");
        Play(0.5);
    }
    void Press(const char* path) { Touch(lobby().Find(path)->WorldPosition()); }
    // Counts the machines of the room that is shown, including those out of view, whose nodes are
    // inactive but still there.
    std::size_t MachineCount() {
        std::vector<MapMachineController*> machines;
        lobby().GetAllBelow(machines);
        return machines.size();
    }
    // Searched anew on each call, so no reference is kept from one scene to the next. The scene
    // has to be open, as the result of the search isn't checked.
    static Node& lobby() {
        const auto& roots = World::Current().Roots();
        return **std::ranges::find(roots, "MainMapNew", &Node::Name);
    }
};

TEST_F(Lobbies, HaveARoomForVips) {
    Enter(/*hasVipMachines=*/true);
    const std::size_t all = MachineCount();
    Press("Bottom/Right/Buttons/Rooms");
    Play(2);
    EXPECT_EQ(MachineCount(), 4u);
    // The button names the room it leads to, not the one the player is in.
    EXPECT_EQ(lobby().Find("Bottom/Right/Buttons/Rooms/Text")->Get<Text>()->text, "LOBBY ROOM");
    Press("Bottom/Right/Buttons/Rooms");
    Play(2);
    EXPECT_EQ(MachineCount(), all);
}

TEST_F(Lobbies, ShowAMachineOfTheOtherRoomOnceTheCurtainHasRisen) {
    Enter(/*hasVipMachines=*/true);
    const std::string machine =
        MachineUnlockManager::Instance().GetMachineNameListByType(MapMachineType::Vip).back();
    // The first round starts in the normal room and ends in the VIP room. The second goes back,
    // then sets out again and gets the event while the curtain is still moving.
    for (const bool isOnItsWay : {false, true}) {
        if (isOnItsWay) {
            Press("Bottom/Right/Buttons/Rooms");
            Play(2);
            Press("Bottom/Right/Buttons/Rooms");
        }
        TovrelEventManager::instance().Raise(ScrollAndClickEvent{machine});
        Play(1);
        // After one second the curtain still hides the room and there is no tip to confirm. Two
        // seconds later the room has changed and the locked machine has answered. Confirming also
        // takes the tip away, so the next round starts without one.
        EXPECT_FALSE(CommonTipsController::Instance().TryConfirm());
        Play(2);
        EXPECT_EQ(MachineCount(), 4u);
        EXPECT_TRUE(CommonTipsController::Instance().TryConfirm()) << "it is locked";
    }
}

TEST_F(Lobbies, AreGoldenWhileTheClubHasAStage) {
    Enter(/*hasVipMachines=*/true);
    const Image& bar = *lobby().Find("Top")->Get<Image>();
    // A copy, because the sprite is replaced while the test runs.
    const std::string normal = bar.sprite;
    // Going from 1 to 3 shows that the suffix isn't added twice, and 0, which means no stage, that
    // the normal picture comes back.
    for (const int stage : {1, 3, 0, 2}) {
        TovrelEventManager::instance().Raise(ClubStageChangeEvent{static_cast<ClubStage>(stage)});
        EXPECT_EQ(bar.sprite, stage == 0 ? normal : normal + "_gold");
    }
}

TEST_F(Lobbies, TellHowFarTheNextLevelIsWhileItsBarIsPressed) {
    Enter(/*hasVipMachines=*/true);
    Node& info = *lobby().Find("Top/Level/ExpInfo");
    UserLevelSystem& levels = UserLevelSystem::Instance();
    const std::int64_t needed = levels.NextUserLevelConfigData().RequiredXP;
    // A quarter of what the level needs, which is why the tip has to say 25.0%.
    levels.AddLevelXP(needed / 4, /*save=*/false);
    EXPECT_FALSE(info.Find("Tip")->IsActive());
    world.input.Press(info.WorldPosition());
    Play(0.1);
    EXPECT_TRUE(info.Find("Tip")->IsActive());
    const auto amount = [](std::int64_t xp) { return StringUtility::FormatNumberStringWithComma(xp); };
    EXPECT_EQ(
        info.Find("Tip/Text")->Get<Text>()->text, amount(needed / 4) + "/" + amount(needed) + "(25.0%)");
    // Released where it was pressed; the tip must not stay behind.
    world.input.Release(info.WorldPosition());
    Play(0.1);
    EXPECT_FALSE(info.Find("Tip")->IsActive());
}

TEST_F(Lobbies, WithoutVipMachinesHaveOneRoom) {
    Enter(/*hasVipMachines=*/false);
    EXPECT_FALSE(lobby().Find("Bottom/Right/Buttons/Rooms")->IsActive());
}

TEST_F(Lobbies, MarkFavourites) {
    Enter(/*hasVipMachines=*/false);
    Node* machine = lobby().FindDeep("M56");
    ASSERT_TRUE(machine);
    // The two faces are separate nodes: touching the one for off marks the machine, touching the
    // one for on takes the mark away. The short wait lets the change be seen before the next
    // touch.
    const auto press = [&](const char* face) {
        Touch(machine->Find(face)->WorldPosition());
        Play(0.4);
    };
    press("Favourite/Off");
    EXPECT_TRUE(FavouriteMachineManager::Instance().IsFavouriteMachine("M56"));
    press("Favourite/On");
    EXPECT_FALSE(FavouriteMachineManager::Instance().IsFavouriteMachine("M56"));
}

TEST_F(Lobbies, SayWhatOpensAMachineForAWhile) {
    Enter(/*hasVipMachines=*/false);
    lobby().GetBelow<MapMachineScrollView>()->ForceToScrollMachine("M21", {}); // only what is in view opens
    Play(10);
    // Looks the machine up each time, so that no pointer is kept across the refresh of the list
    // below.
    const auto part = [&](const char* path) { return lobby().FindDeep("M21")->Find(path); };
    EXPECT_TRUE(part("Lock")->IsActive());
    EXPECT_FALSE(part("Reason/Tag")->IsActive());

    MachineUnlockManager& unlocks = MachineUnlockManager::Instance();
    // Preparing and unlocking go together, with the same machines and reason. An opening in view
    // shows at once, without a frame in between.
    unlocks.PrepareToUnlockMachines({"M21"}, MachineUnlockReason::Activity);
    unlocks.UnlockMachines({"M21"}, MachineUnlockReason::Activity);
    EXPECT_FALSE(part("Lock")->IsActive());
    EXPECT_TRUE(part("Reason/Tag")->IsActive());

    unlocks.PrepareToLockMachines({"M21"}, MachineUnlockReason::Activity);
    unlocks.LockMachines({"M21"}, MachineUnlockReason::Activity);
    // Unlike the opening, the locking is checked only after the list has been refreshed and has
    // had time to follow.
    TovrelEventManager::instance().Raise(RefreshMapMachinesEvent());
    Play(0.5);
    EXPECT_TRUE(part("Lock")->IsActive());
}

TEST_F(Lobbies, KeepTheOpeningOfAMachineUntilItIsInView) {
    Enter(/*hasVipMachines=*/false);
    std::vector<MapMachineController*> machines;
    lobby().GetAllBelow(machines);
    // The last machine lies outside of the view, which keeps its node inactive.
    const Node& last = machines.back()->GetNode();
    ASSERT_FALSE(last.IsActive());
    const UserMachineData& records = UserMachineData::Instance();
    // The manager knows of the opening now, but the record of it waits until the machine has been
    // scrolled into view. This way the player doesn't miss it.
    MachineUnlockManager::Instance().UnlockMachines({last.Name()}, MachineUnlockReason::Quest);
    EXPECT_FALSE(records.IsMachineUnlock(last.Name()));

    lobby().GetBelow<MapMachineScrollView>()->ForceToScrollMachine(last.Name(), {});
    Play(10);
    EXPECT_TRUE(last.IsActive());
    EXPECT_TRUE(records.IsMachineUnlock(last.Name()));
}

TEST_F(Lobbies, TakeTouchesAgainWhenTheListChangesOnItsWay) {
    Enter(/*hasVipMachines=*/false);
    // The group at the root of the lobby turns touches off while the list scrolls by itself.
    const TouchGroup& touches = *lobby().Get<TouchGroup>();
    lobby().GetBelow<MapMachineScrollView>()->ForceToScrollMachine("M90", {});
    Play(0.1);
    EXPECT_FALSE(touches.takesTouches);
    // Refreshing breaks into the scrolling. If touches came back only at its regular end, the
    // lobby could stay dead.
    TovrelEventManager::instance().Raise(RefreshMapMachinesEvent());
    Play(5);
    EXPECT_TRUE(touches.takesTouches);
}

TEST_F(Lobbies, TakeTheBackKeyForAnAnswerToTheirTip) {
    Enter(/*hasVipMachines=*/false);
    // Enter doesn't set up the back key, so tests that press it do so themselves.
    BackButtonManager::Instance().Init();
    lobby().GetBelow<MapMachineScrollView>()->TryClickMapMachine("M21"); // which is locked
    // The first press only closes the tip and opens no window. The second finds nothing left to
    // close and asks whether to leave.
    world.input.Back();
    Play(0.1);
    EXPECT_FALSE(CommonTipsController::Instance().TryConfirm()) << "it has gone";
    EXPECT_FALSE(WindowManager::Instance().IsThereOpeningWindow());
    world.input.Back();
    Play(0.1);
    EXPECT_TRUE(WindowManager::Instance().IsThereOpeningWindow()) << "whether to leave";
}

TEST_F(Lobbies, LeaveTheBackKeyToWhatLiesAboveThem) {
    Enter(/*hasVipMachines=*/false);
    BackButtonManager::Instance().Init();
    const auto pressBackKey = [this] {
        world.input.Back();
        Play(0.1);
    };
    // The tip lies below and the warning above it. The first press must change neither, as the
    // warning holds the key; once that is gone, the second closes the tip and still doesn't ask
    // about leaving.
    const Ref<Node> tip =
        PopWindowManager::Instance()->TryPopTipWindow("Map/Notification/NotificationTipView");
    const Ref<WarningLayer> warning = WarningLayer::ShowWarningLayer("Wait");
    Play(0.1);
    pressBackKey();
    EXPECT_TRUE(tip && warning) << "only its button closes a warning";
    warning->OKButtonDown();
    Play(0.5);
    pressBackKey();
    EXPECT_FALSE(tip->IsActive());
    EXPECT_FALSE(WindowManager::Instance().IsThereOpeningWindow());
}

TEST_F(Lobbies, DownloadDamagedMachinesAgain) {
    MachineAssetManager& content = MachineAssetManager::Instance();
    Enter(/*hasVipMachines=*/false);
    const int version = RemoteMachineVersionConfig::Instance().GetVersion("M1");
    // With the current version on file and the download recorded, the machine counts as complete
    // although its bundle can't be opened. The assertion below makes sure of that, or the click
    // would prove nothing.
    ReplaceFile(content.GetMachineAssetVersionFilePath("M1"), std::to_string(version));
    ReplaceFile(content.GetMachineAssetBundleFilePath("M1"), "damaged");
    content.SaveDownloadedMachine("M1");
    ASSERT_FALSE(content.ShouldDownload("M1"));

    lobby().GetBelow<MapMachineScrollView>()->TryClickMapMachine("M1");
    // The click finds the damage: the machine has to be downloaded again, and no scene starts to
    // load.
    EXPECT_TRUE(content.ShouldDownload("M1"));
    EXPECT_FALSE(ScenesController::Instance().IsAsyncLoading());
}

TEST_F(Lobbies, TellOnceThatAVipLevelOpensMachines) {
    Enter(/*hasVipMachines=*/true);
    // Null as long as no notice has been made. It is searched for on each call because it appears
    // in the middle of the test.
    const auto notice = [&]() -> Node* {
        const auto found = std::ranges::find(
            world.Roots(), "VipMachineUnlockNotifyUi", [](Node* root) { return root->Name(); });
        return found == world.Roots().end() ? nullptr : *found;
    };
    // 99 points are one short of the silver level, so nothing may be shown yet; the next point
    // reaches 100.
    VIPSystem::Instance().AddVIPPoint(99, false);
    EXPECT_FALSE(notice());
    VIPSystem::Instance().AddVIPPoint(1, false);
    ASSERT_TRUE(notice());
    EXPECT_TRUE(notice()->IsActive());
    EXPECT_EQ(notice()->Find("Frame/Level")->Get<Text>()->text, "SILVER VIP");
    EXPECT_EQ(notice()->Find("Frame/Count")->Get<Text>()->text, "2");
    notice()->Get<PopUpControler>()->Close();
    // Closing switches the notice off but leaves it among the roots, so it can still be found
    // here.
    EXPECT_FALSE(notice()->IsActive());
}

TEST(JackpotMachineNewPanel, ShowsNineDigitsThatNeverRest) {
    GameRun run(testing::TempDir() + "jackpots");
    run.EnterLobby();
    UIUtility::FindObj("Machines")->GetBelow<MapMachineScrollView>()->ForceToScrollMachine("M9", {});
    const Text& jackpot = *UIUtility::FindObj("M9/Jackpot/Score")->Get<Text>();
    std::set<std::string> seen;
    // Looks five times, thirty frames apart. The length of eleven stands for nine digits and two
    // commas, and more than one different text shows that the number is moving.
    for (int second = 0; second < 5; ++second) {
        run.PlayFrames(30);
        seen.insert(jackpot.text);
        EXPECT_EQ(jackpot.text.size(), std::string("123,456,789").size()) << jackpot.text;
    }
    EXPECT_GT(seen.size(), 1u);
}

TEST(JackpotMachineNewPanel, NamesTheBetThatWinsWhatItShows) {
    GameRun run(testing::TempDir() + "jackpot_bets");
    run.EnterLobby();
    const auto number = [](std::string text) {
        // Drops commas and words, so "1,000" is read as 1000. A text without digits makes stoull
        // throw, which fails the test.
        std::erase_if(text, [](char letter) { return letter < '0' || letter > '9'; });
        return std::stoull(text);
    };
    for (const std::string machine : {"M9", "M16", "M68", "M70"}) {
        for (const std::uint64_t bet : {1'000, 30'000, 5'000'000, 100'000'000}) {
            // The player's bet is set before the entry is made, so that the entry starts with it.
            UserDeviceLocalData::Instance().BetNumber = bet;
            Node* entry = UIUtility::CreateObj("Map/Machine");
            entry->Get<MapMachineController>()->Init(machine, MapMachineType::Normal, {});
            const std::uint64_t shown = number(entry->Find("Jackpot/Score")->Get<Text>()->text);
            const std::uint64_t named = number(entry->Find("Jackpot/Bet")->Get<Text>()->text);
            const std::uint64_t won =
                JackpotManagerNew::Instance().GetShownReward(machine, JackpotPoolType::None, named);
            // The bet printed on the machine has to win the printed jackpot, whatever the player's
            // own bet is. One part in a thousand is allowed for rounding and growth: 1'000 for a
            // win of 1'000'000.
            EXPECT_NEAR(double(shown), double(won), 0.001 * double(won)) << machine << " at " << bet;
            entry->Destroy();
        }
    }
}

} // namespace
