/*
 * Checks what the game decides at a start, in its frames and after a pause. Each case builds a
 * TestGame of its own, puts the records or the clock into a known state and then asks the
 * singletons, so that it doesn't start from what the case before has left.
 */
#include "shell/boot/GameManager.h"

#include "engine/core/Bundle.h"
#include "shell/boot/ReloadGameManager.h"
#include "tests/TestGame.h"
#include "userdata/UserBasicData.h"
#include "userdata/UserDeviceLocalData.h"

#include <gtest/gtest.h>

namespace {

TEST(GameManager, ThanksForUpdatesAndRepairsWhatOldVersionsLost) {
    const struct {
        const char* version; // as last started; this one is 3.43
        std::size_t mails;
        bool hasLostData;
    } kCases[] = {
        {"", 0, false}, // the first start
        {"3.43", 0, false},
        {"3.42", 1, false},
        {"1.1", 1, false},
        {"2.12", 1, false},
        {"1.12", 1, true},
        {"1.12.5", 1, true}};
    for (const auto& [version, mails, hasLostData] : kCases) {
        TestGame game;
        game.world.content.SetReader(
            engine::Content::From(engine::Bundle::Open(BUILD_FOLDER "/content/resources.bundle")));
        UserDeviceLocalData& records = UserDeviceLocalData::Instance();
        records.VersionName = version;
        // The second start finds VersionName already at 3.43: it must send no further mail, while
        // the mark for lost data has to outlast it.
        for (int start = 0; start < 2; ++start) {
            GameManager::VersionProcessing();
            EXPECT_EQ(UserBasicData::Instance().MailInforList->size(), mails) << version;
            EXPECT_EQ(records.ShouldHandleUserDataLoss, hasLostData) << version;
            EXPECT_EQ(records.VersionName, "3.43");
        }
    }
}

TEST(GameManager, MovesThoseWhoAskForFrames) {
    TestGame game;
    float seconds = 0;
    GameManager& manager = GameManager::Instance();
    manager.TickDelegate.Add(&manager, [&](float passed) { seconds += passed; });
    game.Play(2);
    EXPECT_NEAR(seconds, 2, 0.02);
}

TEST(ReloadGameManager, AsksForANewStartAfterALongPauseOrOnANewDay) {
    // A new day alone is not enough: 23.75 and 0.4 hours end at 0:09 without a reload, 0.5 hours
    // end at 0:15 with one. Within a day 1.9 hours are too few and 2 suffice.
    const struct {
        double hour, pause; // of the day, and in hours
        bool shouldReload;
    } kCases[] = {{8, 1.9, false}, {8, 2, true}, {23.75, 0.4, false}, {23.75, 0.5, true}};
    for (const auto& [hour, pause, shouldReload] : kCases) {
        TestGame game; // begins at 8
        game.world.Rest((hour - 8) * 3600);
        ReloadGameManager::Instance().RecordTime();
        game.world.Rest(pause * 3600);
        EXPECT_EQ(ReloadGameManager::Instance().ShouldReload(), shouldReload) << hour << ' ' << pause;
    }
}

} // namespace
