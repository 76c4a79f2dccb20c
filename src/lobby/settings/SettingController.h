#pragma once
#include "framework/TemplateSingleton.h"

namespace engine {
class ScrollView;
class Text;
} // namespace engine

class CloseAndOpenUI;
class PopUpWithExitButton;
enum class UserSocialState;
struct LikeUsInFacebookEvent;

// The window with all settings. It outlives the scenes.
//
//   SettingController::Instance()->Show();
class SettingController : public TemplateSingleton<SettingController> {
    COMPONENT(SettingController, TemplateSingleton<SettingController>)
public:
    void OnCreate() override;
    void Show(); // when its turn comes
    void Hide();

    void MusicButtonDown();
    void SoundButtonDown();
    void OnNotificationClick(); // off goes only with a second click, after a warning
    void ShowFeedBack();        // lets the player write to us
    void AppleButtonDown();     // logs in there, or out of it
    void FacebookButtonDown();
    void ShowDeletePanel();
    void GoldenFingerButtonDown(); // of testers

private:
    bool LeaveForLogin(UserSocialState service); // false if the row has logged the player out
    void OnLikeUs(const LikeUsInFacebookEvent&);
    void WarnOfClosingNotification();
    void RefreshSoundButtons();
    void RefreshNotificationButton();

    engine::Ref<PopUpWithExitButton> SettingCanvas;
    engine::Ref<engine::ScrollView> _scroll;
    engine::Ref<CloseAndOpenUI> MusicButton, SoundButton, NotificationButton;
    engine::Ref<engine::Node> NotificationItem; // its row
    engine::Ref<engine::Text> AppleButtonText, FacebookButtonText;
    engine::Ref<engine::Text> VersionText, UDIDText;
    engine::Ref<engine::Node> DeletePanel, _goldenFinger;

    bool _hasConfirmCloseNotification = false; // since the window was opened
};
