/*
 * Checks what the small parts around an event show and where they lead: the icon at the machine,
 * the tips of new balls, the tags and the entrance in the lobby. Bingo is open from the start, and
 * OpenLadders puts the second event beside it for tests about telling the two apart. Most tests
 * write the wanted state with Set, let frames pass so that animations end, and then read nodes by
 * their path. Such paths only lead somewhere after a machine or the lobby has been entered.
 */
#include "activities/bingo/NewBingoActivityController.h"
#include "activities/bingo/rules/NewBingoActivity.h"
#include "activities/icons/ScrollerController.h"
#include "activities/props/PropsEntrance.h"
#include "activities/props/PropsMissionTag.h"
#include "activities/props/PropsProgressIcon.h"
#include "activities/props/PropsPropTag.h"
#include "activities/rules/ActivityManager.h"
#include "activities/snakes/NewSnakeLadderActivityController.h"
#include "engine/core/Node.h"
#include "engine/core/Template.h"
#include "engine/core/World.h"
#include "engine/view/Button.h"
#include "engine/view/Image.h"
#include "engine/view/Text.h"
#include "events/ActivityEvents.h"
#include "framework/NetworkTimeHelper.h"
#include "framework/TovrelEventManager.h"
#include "framework/UIUtility.h"
#include "progress/rules/UserLevelSystem.h"
#include "tests/GameRun.h"
#include "tools/simulate/PlayerTrials.h"
#include "ui/audio/AudioManager.h"
#include "ui/windows/PopWindowManager.h"
#include "ui/windows/WindowManager.h"
#include "userdata/UserDeviceLocalData.h"

#include <gtest/gtest.h>

using namespace engine;

namespace {

struct PropsWidgets : testing::Test {
    PropsWidgets() {
        UserLevelSystem::Instance().AddLevelXP(10'000'000, /*save=*/true);
        row.ID = 1;
        row.Type = ActivityType::NewBingo;
        row.BundleName = "bingo1";
        row.ActivityValue = "10";
        row.StartDate = NetworkTimeHelper::Instance().GetNowTimeStampLong();
        row.EndDate = row.StartDate + 7 * 86'400;
        PlayerTrials::Download(row.BundleName);
        ActivityManager::Instance().OpenActivity(row);
        event = ActivityManager::Opened<NewBingoActivity>();
    }
    static std::string NewFolder() {
        const std::string folder = testing::TempDir() + "propswidgets";
        std::filesystem::remove_all(folder);
        return folder;
    }
    void OpenLadders() {
        // Only type and bundle change, so both events run at the same time. The member event goes
        // on to be that of bingo.
        row.Type = ActivityType::NewSnakeLadder;
        row.BundleName = "snakes1";
        PlayerTrials::Download(row.BundleName);
        ActivityManager::Instance().OpenActivity(row);
        UserDeviceLocalData::Instance().GuidedSystem = ~std::uint64_t{0}; // else the lobby explains something
    }
    void ClearWindows() {
        // Windows that are about to come get time to open first, or they would appear after the
        // clearing. The frames after it let the closing end.
        run.PlayFrames(30);
        WindowManager::Instance().ClearAllWindows();
        run.PlayFrames(30);
    }

    template <class Change>
    void Set(Change change) {
        // The data are copied, changed and put back as a whole, so fields that the change doesn't
        // touch keep their values. The tutorial is switched off each time, as its windows would
        // get in the way.
        NewBingoUserData data = event->UserData();
        data.NeedTutorial = false;
        change(data);
        event->ReplaceUserData(data);
    }
    void FillBar(std::uint32_t balls) { // by real spins
        Set([&](NewBingoUserData& data) {
            data.DiceNum = balls;
            // One thousandth short of full, so that the next progress of any size fills it.
            data.DiceProgressPermill = 999;
        });
        // Not every round has to add progress, so it plays until the value moves, but 60 rounds at
        // most.
        for (int spins = 0; spins < 60 && event->UserData().DiceProgressPermill == 999; ++spins)
            run.PlayRound();
        run.PlayFrames(30);
    }

    static bool IsOpen(const char* window) { return World::Current().status.Is("window", window); }
    static bool IsShown(const std::string& path) {
        const Node* node = UIUtility::FindObj(path);
        return node && node->IsActive();
    }
    // The node has to exist and to have a text. IsShown is for those that may be missing.
    static std::string TextOf(const std::string& path) { return UIUtility::FindObj(path)->Get<Text>()->text; }

    // The first member, so that the game runs before the controller is fetched and the constructor
    // opens the event.
    GameRun run{NewFolder()};
    ActivityData row;
    Ref<NewBingoActivity> event;
    NewBingoActivityController& controller = NewBingoActivityController::Instance();
};

TEST_F(PropsWidgets, FillTheIconWhenTheWinHasBeenShown) {
    run.Enter("M56");
    ClearWindows();
    const auto bar = [] { return UIUtility::FindObj("ProgressIcon/Ring")->Get<Image>()->fill; };
    // The tip about new balls would otherwise open over the machine.
    controller.AutoPopSpinRuler = false;
    Set([](NewBingoUserData& data) { data.DiceProgressPermill = 500; });
    run.PlayFrames(30);
    EXPECT_EQ(TextOf("ProgressIcon/Normal/Pill/Text"), "50%");
    // The button is pressed frame after frame until a round has added to the progress. The data
    // change as soon as the round is booked, long before the reels stop.
    while (event->UserData().DiceProgressPermill == 500)
        Machine().SpinButtonDown(), run.PlayFrame();
    // The ring still shows the old half, or it would give away the result. An exact comparison
    // works, since 500 of 1000 is exactly 0.5 as a float.
    EXPECT_EQ(bar(), 0.5f) << "the reels still turn";
    run.EndRound();
    run.PlayFrames(90);
    EXPECT_GT(bar(), 0.5f);

    FillBar(30);
    EXPECT_EQ(TextOf("ProgressIcon/Normal/Pill/Text"), "100%") << "no more come as long as there are so many";
    // Six fewer leave 24, which is below the limit. The full bar then starts again from 0% and
    // brings no balls, as the count remains 24.
    event->AddDice(-6);
    run.PlayFrames(60);
    EXPECT_EQ(TextOf("ProgressIcon/Normal/Pill/Text"), "0%");
    EXPECT_EQ(TextOf("ProgressIcon/Count/Text"), "24");
}

TEST_F(PropsWidgets, LockTheIconInTwoStates) {
    run.Enter("M56");
    ClearWindows();
    auto& icon = *UIUtility::FindObj("ProgressIcon")->Get<PropsProgressIcon>();
    using enum PropsProgressIconState;
    // Locked and unlocked states alternate, so the padlock has to change in each step and can't
    // pass with what the last one left.
    for (const PropsProgressIconState state : {Disabled, Boost, DisabledButBoost, Normal}) {
        icon.Show(state);
        // Gives the padlock time to fade in or out completely, as its alpha has to be exactly 1 or
        // 0.
        run.PlayFrames(45);
        const bool isLocked = state == Disabled || state == DisabledButBoost;
        EXPECT_EQ(UIUtility::FindObj("ProgressIcon/Padlock")->alpha, isLocked ? 1 : 0) << NameOf(state);
    }
}

TEST_F(PropsWidgets, TellOfNewBallsUnlessThePlayerDoesNotWantIt) {
    run.Enter("M56");
    ClearWindows();
    // With 10 balls the player's choice decides. With 24 the tip opens even though he has switched
    // it off, and then asks before it closes.
    const struct {
        std::uint32_t balls;
        bool isOn, opens, asks;
    } cases[] = {
        {10, true, true, false},
        {10, false, false, false},
        {24, false, true, true},
    };
    for (const auto& [balls, isOn, opens, asks] : cases) {
        SCOPED_TRACE(testing::Message() << balls << isOn);
        // Set in each case, since the tip of the case before may have changed it.
        controller.AutoPopSpinRuler = isOn;
        FillBar(balls);
        EXPECT_EQ(IsOpen("Active_SpinRuler"), opens);
        if (!opens)
            continue;
        EXPECT_EQ(TextOf("Active_SpinRuler/Frame/Count"), std::to_string(event->UserData().DiceNum));
        // Closes the tip, or in the last case only brings up its question, which takes a second
        // press.
        run.PressBackKey();
        run.PlayFrames(30);
        EXPECT_EQ(IsShown("Active_SpinRuler/Frame/Confirm"), asks);
        if (asks)
            run.PressBackKey();
        run.PlayFrames(30);
        EXPECT_TRUE(IsOpen(""));
    }
    controller.AutoPopSpinRuler = true;
    FillBar(10);
    // The other way out of the tip, which leads straight to the board.
    UIUtility::FindObj("Active_SpinRuler/Frame/Play")->Get<Button>()->Click();
    EXPECT_TRUE(IsOpen("Active_Bingo"));
}

TEST_F(PropsWidgets, TellWhatThePlayerHasInTags) {
    // The tags are made on their own, without a scene around them, so UpdateView has to be called
    // by hand after each change.
    auto& props = *Instantiate("Props/PropTag.json")->Get<PropsPropTag>();
    auto& mission = *Instantiate("Props/MissionTag.json")->Get<PropsMissionTag>();
    const int target = event->GetTodayMission().target;
    const auto read = [&](Node& tag, const char* path) { return tag.FindDeep(path)->Get<Text>()->text; };
    Set([&](NewBingoUserData& data) {
        // Two boosters that haven't begun, of 1200 and 600 seconds. The tag shows their sum, 1800
        // seconds, as 00:30:00.
        data.UnUsedPropAs = {1200, 600};
        data.PropBValue = 3;
        // Two more than needed. The bar stops at the target: with a target of 50, a value of 52
        // reads "50/50".
        data.MissionValue = static_cast<std::uint32_t>(target + 2);
    });
    props.UpdateView(controller);
    mission.UpdateView(controller);
    run.PlayFrame();
    EXPECT_EQ(read(props.GetNode(), "Booster/Pill/Text"), "00:30:00") << "it waits for a machine";
    EXPECT_EQ(read(props.GetNode(), "SuperDice/Pill/Text"), "3");
    EXPECT_EQ(read(props.GetNode(), "BoardProp/Pill/Text"), "00:00:00");
    EXPECT_EQ(read(mission.GetNode(), "Bar/Text"), std::to_string(target) + "/" + std::to_string(target));

    Set([](NewBingoUserData& data) {
        data.MissionState = static_cast<std::uint8_t>(SprintState::Complete);
        // A complete mission shows a full bar whatever its value, or a higher target of today
        // would make it look unfinished.
        data.MissionValue = 1; // an earlier day has asked for less
    });
    mission.UpdateView(controller);
    EXPECT_EQ(read(mission.GetNode(), "Bar/Text"), std::to_string(target) + "/" + std::to_string(target));

    Set([](NewBingoUserData& data) {
        data.MissionState = static_cast<std::uint8_t>(SprintState::Collected);
    });
    mission.UpdateView(controller);
    EXPECT_EQ(read(mission.GetNode(), "Bar/Text"), "COMPLETED");
}

TEST_F(PropsWidgets, LeadIntoTheirOwnOfTwoEvents) {
    const PropsActivityController& bingo = controller;
    const PropsActivityController& ladders = NewSnakeLadderActivityController::Instance();
    OpenLadders();
    for (PropsActivityController* one : PropsActivityController::All())
        one->Activity()->AddDice(5);
    const auto expectOnly = [&](const PropsActivityController& open) {
        run.PlayFrames(10);
        for (const PropsActivityController* one : PropsActivityController::All()) {
            // An event can show its primary view or go straight to its board, so either counts as
            // open. For the other event none of them may be.
            const bool isOpen = one->IsOpen(PropsActivityController::kPrimaryView) ||
                one->IsOpen("Active_Bingo") || one->IsOpen("Active_ChessBoard");
            EXPECT_EQ(isOpen, one == &open) << World::Current().status.ToJson();
        }
        ClearWindows();
    };

    run.Enter("M56");
    ClearWindows();
    std::vector<PropsProgressIcon*> icons;
    for (Node* root : World::Current().Roots())
        root->GetAllBelow(icons);
    // A machine shows the icons of both events at once, whereas the lobby has one entrance, which
    // they share.
    ASSERT_EQ(icons.size(), 2u);
    for (PropsProgressIcon* icon : icons) {
        const std::string& picture = icon->GetNode().Find("Dice")->Get<Image>()->sprite;
        icon->OpenPrimaryView();
        // The picture tells whose icon it is, so the test doesn't depend on their order.
        expectOnly(picture == controller.GetDicePicture() ? bingo : ladders);
    }

    run.EnterLobby();
    ClearWindows();
    const auto enter = [] {
        UIUtility::FindObj("BottomBarActivity")->GetBelow<PropsEntrance>()->OpenPrimaryView();
    };
    enter();
    expectOnly(bingo);
    // Only the news of bingo's end is raised, the event itself isn't closed. The entrance has to
    // react to it and pass to the ladders.
    TovrelEventManager::instance().Raise(
        ActivityStateChangeEvent{ActivityType::NewBingo, &event->ActivityData, false, false});
    ClearWindows();
    enter();
    expectOnly(ladders);
}

TEST_F(PropsWidgets, GiveBackTheMusicThatPlayedBeforeBothEvents) {
    OpenLadders();
    run.EnterLobby();
    ClearWindows();
    const AudioType music = AudioManager::GetCurrentBGM();
    for (PropsActivityController* one : PropsActivityController::All())
        one->TryPopWindow(PropsActivityController::kMission, {.wait = true, .hasMusic = true});
    // Both windows are asked for before the first is closed. The second begins when the first
    // one's music has just played, yet in the end the music from before both has to return, not
    // that of bingo.
    for (const AudioType expected : {AudioType::ParkBGM, AudioType::DiceBGM, music}) {
        EXPECT_EQ(AudioManager::GetCurrentBGM(), expected) << World::Current().status.ToJson();
        run.PressBackKey();
        run.PlayFrames(30);
    }
}

TEST_F(PropsWidgets, PointAtTheIconOnlyWhileItCanBeSeen) {
    // Three more entries push the event's icon off the page that is shown first.
    for (const char* other : {"A", "B", "C"}) // which stand before it
        PopWindowManager::Instance()->RegisteActivityEntranceObject(Node::Create(other), -1);
    run.Enter("M56");
    ClearWindows();
    auto* pager = UIUtility::FindObj("ActivityIcons")->GetBelow<ScrollerController>();
    // The first page lacks the icon, one jump brings it into view and the next takes it away. The
    // bubble has to follow both times.
    for (const bool isSeen : {false, true, false}) {
        EXPECT_EQ(IsShown("Pager/Bubble"), isSeen);
        pager->JumpButton_OnClick();
        run.PlayFrames(60);
    }
}

} // namespace
