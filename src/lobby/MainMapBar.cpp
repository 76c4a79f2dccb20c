#include "lobby/MainMapBar.h"

#include "config/LocalizationConfig.h"
#include "engine/view/Button.h"
#include "events/CreditsEvents.h"
#include "events/MachineEvents.h"
#include "events/SceneEvents.h"
#include "framework/TovrelEventManager.h"
#include "lobby/CommonTipsController.h"
#include "lobby/SettingMenu.h"
#include "lobby/VIPUIController.h"
#include "machine/MachineController.h"
#include "sdk/analytics/AnalysisManager.h"
#include "shell/audio/AudioManager.h"
#include "shell/notifications/NotificationManager.h"
#include "shell/scenes/ScenesController.h"
#include "shell/windows/UIManager.h"

COMPONENT_TYPE(
    MainMapBar,
    OPTIONAL(BackButton),
    FIELD(SettingButton),
    OPERATION(BackButtonDown),
    OPERATION(OnSettingButtonDown),
    OPERATION(OnVIPButtonDown))

void MainMapBar::OnStart() {
    if (!BackButton)
        return;
    RefreshBackButton();
    TovrelEventManager& events = TovrelEventManager::instance();
    events.AddListener(this, &MainMapBar::OnBackToMainMap);
    events.AddListener(this, &MainMapBar::OnMachineStateChange);
    events.AddListener(this, &MainMapBar::OnSpinModeChange);
    events.AddListener(this, &MainMapBar::OnOutOfCredits);
}

void MainMapBar::BackButtonDown() {
    AudioManager::StopAllSound();
    AudioManager::PlaySound(AudioType::Click);
    ScenesController::Instance().EnterMainMapScene(
        [] { NotificationManager::Instance().CheckIfNeedPopTip(); });
}

void MainMapBar::OnSettingButtonDown() {
    AudioManager::PlaySound(AudioType::Click);
    AnalysisManager::Instance().OnMainMapItemClick(MainMapItemType::Type_Setting);
    if (!SettingMenu::IsOpen())
        SettingMenu::Show(*SettingButton);
}

void MainMapBar::OnVIPButtonDown() {
    AudioManager::PlaySound(AudioType::Click);
    AnalysisManager::Instance().OnMainMapItemClick(MainMapItemType::Type_VIP);
    UIManager::Instance().ShowPopup<VIPUIController>("Map/VIP/VIPUI");
}

void MainMapBar::RefreshBackButton() {
    BackButton->interactable = MachineController::Instance().IsMachineStateIdle();
}

void MainMapBar::OnOutOfCredits(const OutOfCreditsEvent&) {
    CommonTipsController::Instance().ShowTips(LocalizationConfig::Instance().GetValue("outOfCredits_tip"));
}
