#include "activities/windows/VersionNotification.h"

#include "activities/rules/ActivityBase.h"
#include "assets/ActivityAssetManager.h"
#include "engine/core/World.h"
#include "engine/view/Text.h"
#include "events/SceneEvents.h"
#include "framework/TovrelEventManager.h"
#include "net/ServerConfig.h"
#include "ui/scenes/ScenesController.h"
#include "ui/windows/PopWindowManager.h"
#include "userdata/UserDeviceLocalData.h"
#include "utility/BuildUtility.h"
#include "utility/VersionUtility.h"

COMPONENT_TYPE(
    VersionNotificationPopWindow, FIELD(_noButtonText), OPERATION(OnYesClick), OPERATION(OnNoClick))

void VersionNotificationController::Init() {
    TovrelEventManager::instance().AddListener(this, &VersionNotificationController::OnLoadSceneFinished);
}

void VersionNotificationController::OnLoadSceneFinished(const LoadSceneFinishedEvent& event) {
    if (event.SceneName == ScenesController::MainMapSceneName && !std::exchange(_triedToPop, true))
        TryPopVersionNotification();
}

void VersionNotificationController::TryPopVersionNotification() {
    const UserDeviceLocalData& device = UserDeviceLocalData::Instance();
    ActivityData event;
    event.BundleName = device.VersionNotificationBundleName;
    if (!VersionUtility::IsVersionHigher(BuildUtility::GetBundleVersion(), device.ForceUpdateVersion.Get()) ||
        !ActivityAssetManager::Instance().LoadActivityAssetBundle(event.BundleName))
        return;
    if (engine::Node* window = PopWindowManager::Instance()->TryPopWindow(
            ActivityBase::PathOf(event, "Active_VersionNotification")))
        window->Get<VersionNotificationPopWindow>()->Open();
}

void VersionNotificationPopWindow::Open() {
    SetBackAction([this] { OnNoClick(); });
    Apply(/*overLap=*/true);
}

void VersionNotificationPopWindow::Show() {
    _noButtonText->text = UserDeviceLocalData::Instance().ForceUpdate ? "QUIT GAME" : "NO THANKS";
    PopUpControler::Show();
}

void VersionNotificationPopWindow::OnYesClick() {
    engine::World::Current().application.onOpenPage.Raise(ServerConfig::GoogleStoreUrl());
}

void VersionNotificationPopWindow::OnNoClick() {
    Close();
    if (UserDeviceLocalData::Instance().ForceUpdate)
        engine::World::Current().application.Quit();
}
