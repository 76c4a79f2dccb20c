/*
 * Fills the settings window anew at each Show and carries out what its buttons ask for. The
 * switches for music and sound change AudioManager and then redraw from it, so the buttons show
 * the real state and not a copy. Notifications need more: switching off takes a confirmed warning,
 * and switching on may lead to the notification setting first. The login buttons share
 * LeaveForLogin, which hides the window and either logs the player out or lets the login go on.
 */
#include "lobby/settings/SettingController.h"

#include "assets/LiveUpdateManager.h"
#include "engine/core/Node.h"
#include "engine/view/Text.h"
#include "engine/widgets/ScrollView.h"
#include "events/SocialEvents.h"
#include "framework/CloseAndOpenUI.h"
#include "framework/TesterMode.h"
#include "framework/TovrelEventManager.h"
#include "lobby/feedback/FeedBackMail.h"
#include "lobby/notifications/CloseNotificationWarningView.h"
#include "lobby/notifications/NotificationManager.h"
#include "net/NetWorkHelper.h"
#include "sdk/AppleLoginHelper.h"
#include "sdk/analytics/AnalysisManager.h"
#include "ui/audio/AudioManager.h"
#include "ui/windows/CommonTipsController.h"
#include "ui/windows/PopUpWithExitButton.h"
#include "ui/windows/PopWindowManager.h"
#include "ui/windows/UIManager.h"
#include "userdata/UserBasicData.h"
#include "userdata/UserDataHelper.h"
#include "utility/BuildUtility.h"

using namespace engine;

COMPONENT_TYPE(
    SettingController,
    FIELD(SettingCanvas),
    FIELD(_scroll),
    FIELD(MusicButton),
    FIELD(SoundButton),
    FIELD(NotificationButton),
    FIELD(NotificationItem),
    FIELD(AppleButtonText),
    FIELD(FacebookButtonText),
    FIELD(VersionText),
    FIELD(UDIDText),
    FIELD(DeletePanel),
    FIELD(_goldenFinger),
    OPERATION(Hide),
    OPERATION(MusicButtonDown),
    OPERATION(SoundButtonDown),
    OPERATION(OnNotificationClick),
    OPERATION(ShowFeedBack),
    OPERATION(AppleButtonDown),
    OPERATION(FacebookButtonDown),
    OPERATION(ShowDeletePanel),
    OPERATION(GoldenFingerButtonDown))

void SettingController::OnCreate() {
    // The window hears of notification changes made elsewhere too, so its button follows even when
    // no click here caused them.
    TovrelEventManager::instance().AddListener(this, &SettingController::OnLikeUs);
    NotificationManager::Instance().Event_NotificationStateChanged.Add(
        this, &SettingController::RefreshNotificationButton);
}

void SettingController::Show() {
    SettingCanvas->Open();
    // A confirmation counts only for the opening in which it was given, so the warning comes again
    // after the window is reopened.
    _hasConfirmCloseNotification = false;
    DeletePanel->SetActive(false);
    // Where it catches the eye, unless there is nothing to win by it any more.
    const bool isWorking = NotificationManager::Instance().IsNotificationWorking();
    const std::size_t rows = NotificationItem->Parent()->Children().size();
    // With six rows, the notification row goes to index 5, the last, while notifications work, and
    // to index 0 while they don't.
    NotificationItem->SetSiblingIndex(isWorking ? static_cast<int>(rows) - 1 : 0);
    RefreshSoundButtons();
    RefreshNotificationButton();
    const UserSocialState login = UserLoginStateHelper::GetCurrentSocialLoginState();
    // The labels follow the same state that LeaveForLogin checks, so a button reads "Logout"
    // exactly when a click would log out.
    AppleButtonText->text = login == UserSocialState::Apple ? "Logout From Apple" : "Sign In With Apple";
    FacebookButtonText->text =
        login == UserSocialState::Facebook ? "Logout From Facebook" : "Sign In With Facebook";
    // Reads like "Version: 1.2.34 / 56" for bundle version 1.2, version code 34 and resource
    // version 56.
    VersionText->text = "Version: " + BuildUtility::GetBundleVersion() + "." +
        BuildUtility::GetVersionCode() + " / " + LiveUpdateManager::Instance().GetResourceVersion();
    UDIDText->text = "UDID: " + UserBasicData::Instance().UDID.Get();
    _goldenFinger->SetActive(TesterMode::Instance().isOn);
    _scroll->SetNormalizedPosition({0, 1});
}

void SettingController::Hide() {
    SettingCanvas->Close();
}

void SettingController::OnLikeUs(const LikeUsInFacebookEvent&) {
    if (SettingCanvas->GetNode().IsActive())
        Hide();
}

// --- switches

void SettingController::MusicButtonDown() {
    AudioManager::SetMusicOn(!AudioManager::IsMusicOn());
    RefreshSoundButtons();
}

void SettingController::SoundButtonDown() {
    AudioManager::SetSoundOn(!AudioManager::IsSoundOn());
    RefreshSoundButtons();
}

void SettingController::RefreshSoundButtons() {
    MusicButton->UpdateState(AudioManager::IsMusicOn());
    SoundButton->UpdateState(AudioManager::IsSoundOn());
}

void SettingController::OnNotificationClick() {
    NotificationManager& notifications = NotificationManager::Instance();
    if (notifications.IsNotificationWorking()) {
        // The first click only shows the warning and leaves the switch on. Confirming sets the
        // flag, and the next click then gets past this check.
        if (!_hasConfirmCloseNotification)
            return WarnOfClosingNotification();
        notifications.ToggleNotificationSend(false);
    } else {
        // Forgets an earlier confirmation, so that switching on and then off again brings the
        // warning once more.
        _hasConfirmCloseNotification = false;
        // While the setting is disabled the switch can't simply be turned on, so the player is
        // taken there. The button isn't redrawn here; that is left to the state change event.
        if (!notifications.IsNotificationSettingEnable()) {
            notifications.GoToNotificationSetting();
            notifications.MarkPopupThanksTip();
            return;
        }
        notifications.ToggleNotificationSend(true);
    }
    RefreshNotificationButton();
}

void SettingController::WarnOfClosingNotification() {
    auto* warning = PopWindowManager::Instance()->PopTip<CloseNotificationWarningView>(
        "Map/Notification/CloseNotificationWarningView");
    // The Ref is tested when the player confirms, because this window may be gone by then.
    warning->onConfirm = [self = Ref(this)] { // the warning outlives a change of scene
        if (self)
            self->_hasConfirmCloseNotification = true;
    };
}

void SettingController::RefreshNotificationButton() {
    NotificationButton->UpdateState(NotificationManager::Instance().IsNotificationWorking());
}

// --- ways to elsewhere

void SettingController::ShowFeedBack() {
    Hide();
    FeedBackMail::Instance().Write();
}

void SettingController::AppleButtonDown() {
    AnalysisManager::Instance().OnMainMapItemClick(MainMapItemType::Type_Apple);
    // False means the click was a logout, which is complete at this point, so no sign-in may
    // follow.
    if (!LeaveForLogin(UserSocialState::Apple))
        return;
    if (NetWorkHelper::NetworkCanReach())
        AppleLoginHelper::Instance().SignInWithApple();
    else
        CommonTipsController::Instance().ShowTips("No network connection!");
}

void SettingController::FacebookButtonDown() {
    AnalysisManager::Instance().OnMainMapItemClick(MainMapItemType::Type_Facebook);
    if (LeaveForLogin(UserSocialState::Facebook))
        UIManager::Instance().CickOpenFacebookLoginUI();
}

bool SettingController::LeaveForLogin(UserSocialState service) {
    Hide();
    // Being logged in with the other service doesn't count: a Facebook player who presses the
    // Apple button gets true and goes on to the Apple sign-in without being logged out here.
    if (UserLoginStateHelper::GetCurrentSocialLoginState() != service)
        return true;
    UserDataHelper::Instance().LeaveSocialApp();
    return false;
}

void SettingController::ShowDeletePanel() {
    // RefuseInRound can turn the request down, and then the panel stays hidden.
    if (!UserLoginStateHelper::RefuseInRound())
        DeletePanel->SetActive(true);
}

void SettingController::GoldenFingerButtonDown() {
    UIManager::Instance().OpenGoldenFingerUi();
}
