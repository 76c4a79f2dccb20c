/*
 * Checks that windows of an event with props vanish when the event ends or the player goes
 * elsewhere, and that the window of another feature then stands there as usual. The tests run once
 * for bingo and once for the ladders. OpenWindow puts a window of the event above, before or after
 * the other one, something ends it, and ExpectOnlyOther sees that just the other remains and
 * closes it, which leaves no window for the next case.
 */
#include "activities/bingo/NewBingoActivityController.h"
#include "activities/rules/ActivityManager.h"
#include "activities/snakes/NewSnakeLadderActivityController.h"
#include "engine/audio/AudioSource.h"
#include "engine/core/Enum.h"
#include "engine/core/Node.h"
#include "events/AccountEvents.h"
#include "framework/NetworkTimeHelper.h"
#include "framework/TovrelEventManager.h"
#include "tests/GameRun.h"
#include "tools/simulate/PlayerTrials.h"
#include "ui/audio/AudioManager.h"
#include "ui/windows/PopUpControler.h"
#include "ui/windows/WindowManager.h"
#include "userdata/UserBasicData.h"
#include "userdata/UserDeviceLocalData.h"

#include <gtest/gtest.h>

namespace {

using Controller = PropsActivityController;

// Of a window, and that of another feature.
ENUM(Place, AboveOther, BeforeOther, AfterOther)

// A game in which an event with props is open.
struct PropsEnds : testing::TestWithParam<ActivityType> {
    // The members are ready by now, so the game already runs when the clock is asked and the level
    // is saved.
    PropsEnds() {
        row.Type = GetParam();
        row.BundleName = isBingo ? "bingo1" : "snakes1";
        row.ActivityValue = "10";
        row.StartDate = NetworkTimeHelper::Instance().GetNowTimeStampLong();
        row.EndDate = row.StartDate + 7 * 86'400;
        PlayerTrials::Download(row.BundleName);
        UserBasicData::Instance().SetUserLevelData({20, 0}, /*save=*/true);
        // Or the lobby asks for something that covers all windows.
        UserDeviceLocalData::Instance().LastNotificationTipTime =
            NetworkTimeHelper::Instance().GetNowTimeStamp();
    }
    static std::string NewFolder() {
        const std::string folder = testing::TempDir() + "propsends";
        std::filesystem::remove_all(folder);
        return folder;
    }
    static bool IsOpen(const std::string& window) {
        return engine::World::Current().status.Is("window", window);
    }
    void OpenEvent() const { ActivityManager::Instance().OpenActivity(row); }

    // Whatever other features show.
    void OpenOther() {
        other = engine::Node::Create("Other")->Add<PopUpControler>();
        other->Open();
    }
    void OpenWindow(const std::string& name, Place place) {
        WindowManager::Instance().ClearAllWindows(); // such as the guidance
        // Above and after both need the other window to be there first. They differ in the wait
        // flag: without it the window goes on top, with it the window stays in the queue.
        if (place != Place::BeforeOther)
            OpenOther();
        // All of bingo's that wait for their turn have its music.
        Controller::FindOpen(GetParam())
            ->TryPopWindow(name, {.wait = place != Place::AboveOther, .hasMusic = !isBingo});
        // This one had nothing to wait for, so it is shown already, and its music has to go on
        // when the other window joins the queue.
        if (place == Place::BeforeOther) {
            OpenOther();
            EXPECT_EQ(AudioManager::GetCurrentBGM(), isBingo ? AudioType::ParkBGM : AudioType::DiceBGM);
            EXPECT_TRUE(AudioManager::Instance()->GetNode().Get<engine::AudioSource>()->IsPlaying());
        }
        run.PlayFrames(10);
        // Only a window that waits behind the other is not yet seen.
        EXPECT_TRUE(IsOpen(place == Place::AfterOther ? "Other" : name))
            << engine::World::Current().status.ToJson();
    }
    void ExpectOnlyOther() {
        run.PlayFrames(30);
        EXPECT_TRUE(IsOpen("Other")) << engine::World::Current().status.ToJson();
        other->Close();
        // If a window of the event were still in the queue, it would come up now, in place of the
        // one just closed.
        EXPECT_TRUE(IsOpen("")) << engine::World::Current().status.ToJson();
    }

    // It has to stay the first member, as the others and the constructor rely on a running game.
    // The folder is emptied before, so that no test finds the data of another.
    GameRun run{NewFolder()};
    const bool isBingo = GetParam() == ActivityType::NewBingo;
    ActivityData row;
    engine::Ref<PopUpControler> other;
};

TEST_P(PropsEnds, CloseEachWindowBehindWhichNoBetWasTaken) {
    const std::string windows[] = {
        Controller::kPrimaryView,
        Controller::kMission,
        Controller::kPropStore,
        Controller::kGuidance,
        Controller::kRewardTips,
        Controller::kSpinRuler,
        isBingo ? "Active_Bingo" : "Active_ChessBoard",
        "Active_TestConsole"};
    run.EnterLobby();
    for (const std::string& window : windows) {
        // Eight windows in three places, each ended in four ways: by loading data, by entering a
        // machine, by opening the event anew, and by going back to the lobby.
        for (const Place place : {Place::AboveOther, Place::BeforeOther, Place::AfterOther}) {
            SCOPED_TRACE(window + " " + std::string(engine::NameOf(place)));
            OpenEvent();
            OpenWindow(window, place);
            TovrelEventManager::instance().Raise(UserDataLoadEvent()); // which ends all events
            ExpectOnlyOther();

            // Loading the data has closed the event, so it needs to be opened again before it can
            // show a window.
            OpenEvent();
            OpenWindow(window, place);
            run.Enter("M56");
            OpenOther();
            ExpectOnlyOther();

            const AudioType music = AudioManager::GetCurrentBGM();
            OpenWindow(window, place);
            Machine().SpinButtonLongPressed(); // auto spin
            run.PlayFrames(60);
            // Auto spin is on, yet after 60 frames no round has begun, because the window holds it
            // back.
            EXPECT_EQ(Machine().State, MachineState::Idle);
            OpenEvent(); // anew, so it ends first
            ExpectOnlyOther();
            EXPECT_EQ(AudioManager::GetCurrentBGM(), music);
            run.PlayFrames(40);
            // With both windows gone, auto spin goes on by itself, without another touch.
            EXPECT_NE(Machine().State, MachineState::Idle);
            // Brings the machine to rest, so that the next window doesn't open in the middle of a
            // round.
            run.EndRound();

            OpenWindow(window, place);
            run.EnterLobby();
            OpenOther();
            ExpectOnlyOther();
        }
    }
}

INSTANTIATE_TEST_SUITE_P(, PropsEnds, testing::Values(ActivityType::NewBingo, ActivityType::NewSnakeLadder));

} // namespace
