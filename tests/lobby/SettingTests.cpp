/*
 * Works the settings mostly through presses: the menu under the gear, the window it opens, and the
 * switch for reminders. A switch shows On or Off, and a test presses the one that is showing to
 * reverse it. The back key closes the topmost layer, so a question or menu goes before the window
 * beneath.
 */
#include "lobby/notifications/LocalNotificationService.h"
#include "lobby/notifications/NotificationManager.h"
#include "lobby/settings/SettingController.h"
#include "lobby/settings/SettingMenu.h"
#include "net/PackageConfigManager.h"
#include "tests/WindowGame.h"
#include "ui/audio/AudioManager.h"

using namespace engine;

namespace {

struct Settings : WindowGame {
    void OpenWindow() {
        Press("Top/Setting");
        Press("SettingMenu/Settings");
        EXPECT_TRUE(IsOpen("Settings"));
    }
};

TEST_F(Settings, DropDownFromTheGear) {
    Press("Top/Setting");
    EXPECT_THROW(FindPressSpot("SettingMenu/Rules", PressKind::Tap), std::runtime_error) << "of no machine";
    Press("SettingMenu/Music");
    EXPECT_FALSE(AudioManager::IsMusicOn());
    Press("SettingMenu/Music/Off");
    EXPECT_TRUE(AudioManager::IsMusicOn());

    PressBack();
    EXPECT_FALSE(SettingMenu::IsOpen());
    EXPECT_TRUE(IsOpen("")) << "the key has only closed the menu";

    Press("Top/Setting");
    Press("SettingMenu/Outside");
    EXPECT_FALSE(SettingMenu::IsOpen());
}

TEST_F(Settings, HaveAWindowWithSwitchesAndPages) {
    OpenWindow();
    Press("Settings/Sound/On");
    EXPECT_FALSE(AudioManager::IsSoundOn());
    Press("Settings/PrivacyPolicy");
    EXPECT_EQ(pages, std::vector{PackageConfigManager::CurPackageConfig().PrivacyPolicyUrl});
    // Called directly, so that something lies over the window when the key is pressed.
    SettingController::Instance()->ShowDeletePanel();
    Play(0.5);
    PressBack();
    EXPECT_TRUE(IsOpen("Settings")) << "the key has only closed the question";
    PressBack();
    EXPECT_TRUE(IsOpen(""));

    OpenWindow();
    Press("Settings/Facebook");
    EXPECT_TRUE(IsOpen("FacebookLoginUI"));
}

TEST_F(Settings, SwitchRemindersOffAfterAWarningAndASecondTap) {
    NotificationManager& reminders = NotificationManager::Instance();
    // The phone permits them, so the switch alone decides.
    LocalNotificationService::Instance().Permit(true);
    Play(0.1);
    reminders.ToggleNotificationSend(false);
    OpenWindow();
    Press("Settings/Notifications/Off");
    ASSERT_TRUE(reminders.IsNotificationWorking());
    // Close leaves the warning in force, so the second tap warns again; Confirm just clears the
    // way for the tap after the loop, which turns them off.
    for (const char* answer :
         {"CloseNotificationWarningView/Close", "CloseNotificationWarningView/Confirm"}) {
        Press("Settings/Notifications/On");
        Press(answer);
        EXPECT_TRUE(reminders.IsNotificationWorking());
    }
    Press("Settings/Notifications/On");
    EXPECT_FALSE(reminders.IsNotificationWorking());
    Press("Settings/Notifications/Off");
    EXPECT_TRUE(reminders.IsNotificationWorking());
    Press("Settings/Notifications/On");
    // Turning them on again has brought the warning back; the press throws if it isn't there.
    Press("CloseNotificationWarningView/Close"); // it warns again
}

} // namespace
