/*
 * Checks when the notice of a newer version comes up and what its buttons do. The fixture puts the
 * notice's bundle where the asset manager looks for it; Open then hands the activity a row with a
 * version and a parameter, and VisitLobby raises the event of a loaded lobby scene, after which
 * the window shows or does not. Open comes before VisitLobby in each test.
 */
#include "activities/windows/VersionNotification.h"

#include "activities/rules/VersionNotificationActivity.h"
#include "assets/ActivityAssetManager.h"
#include "assets/AssetManager.h"
#include "events/SceneEvents.h"
#include "tests/WindowGame.h"
#include "ui/scenes/ScenesController.h"

namespace {

struct VersionNotifications : WindowGame {
    VersionNotifications() {
        world.application.contentFolder = BUILD_FOLDER "/content";
        AssetManager::Instance().OpenSources();
        const std::filesystem::path file =
            ActivityAssetManager::GetActivityAssetFilePath("versionnotification1");
        // copy_file makes no folders and throws if its target is already there, so the asset
        // folder has to start out without this bundle.
        std::filesystem::create_directories(file.parent_path());
        std::filesystem::copy_file(BUILD_FOLDER "/content/server/events/Android/versionnotification1", file);
        VersionNotificationController::Instance().Init();
    }

    static void Open(const char* version, const char* param) {
        ActivityData row;
        row.Type = ActivityType::VersionNotification;
        row.BundleName = "versionnotification1";
        row.ActivityValue = version;
        row.Param = param;
        EXPECT_TRUE(VersionNotificationActivity(row).OpenActivity());
    }
    void VisitLobby() {
        TovrelEventManager::instance().Raise(LoadSceneFinishedEvent{"", ScenesController::MainMapSceneName});
        Play(0.5);
    }
};

TEST_F(VersionNotifications, LeadToTheStoreOnceInARun) {
    Open("99.0.0", "");
    VisitLobby();
    ASSERT_TRUE(IsOpen("VersionNotification"));
    Press("VersionNotification/Frame/Yes");
    ASSERT_EQ(pages.size(), 1u);
    EXPECT_TRUE(pages[0].ends_with("store")) << pages[0];
    EXPECT_TRUE(IsOpen("VersionNotification"));
    Press("VersionNotification/Frame/No");
    VisitLobby();
    EXPECT_FALSE(IsOpen("VersionNotification"));
    EXPECT_FALSE(world.application.IsQuitting());
}

TEST_F(VersionNotifications, LeaveWindowsAloneWhereTheGameIsNewEnough) {
    // Compared as text, 9 would beat 43; compared as numbers it loses, and then force changes
    // nothing.
    Open("3.9.0", "force"); // numbers count, not letters: this is 3.43
    VisitLobby();
    EXPECT_FALSE(IsOpen("VersionNotification"));
}

TEST_F(VersionNotifications, EndTheGameOfWhoMustUpdateAndDoesNot) {
    // The word is in capitals amid a sentence and still has to count, so that going back ends the
    // game.
    Open("99.0.0", "Please FORCE it");
    VisitLobby();
    ASSERT_TRUE(IsOpen("VersionNotification"));
    PressBack();
    EXPECT_TRUE(world.application.IsQuitting());
}

} // namespace
