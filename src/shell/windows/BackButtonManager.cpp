#include "shell/windows/BackButtonManager.h"

#include "engine/core/World.h"
#include "lobby/CommonTipsController.h"
#include "lobby/SettingMenu.h"
#include "machine/MachineController.h"
#include "sdk/IdentityProvider.h"
#include "shell/audio/AudioManager.h"
#include "shell/scenes/ScenesController.h"
#include "shell/windows/UIManager.h"
#include "shell/windows/WindowManager.h"

void BackButtonManager::Init() {
    engine::World::Current().input.onBack.Add(this, &BackButtonManager::OnBack);
}

void BackButtonManager::OnBack() {
    if (IdentityProvider::Instance().Question()) {
        IdentityProvider::Instance().Cancel();
        return;
    }
    ScenesController& scenes = ScenesController::Instance();
    if (_isBacking || scenes.IsAsyncLoading() || CommonTipsController::Instance().TryConfirm())
        return;
    const auto end = [this] { _isBacking = false; };
    if (WindowManager::Instance().IsThereOpeningWindow()) {
        _isBacking = true;
        WindowManager::Instance().BackWindow(end);
    } else if (SettingMenu::IsOpen()) {
        SettingMenu::Close();
    } else if (scenes.IsInGameScene() && MachineController::Instance().State == MachineState::Idle) {
        _isBacking = true;
        AudioManager::StopAllSound();
        scenes.EnterMainMapScene(end);
    } else if (scenes.IsInMainMapScene()) {
        UIManager::Instance().OpenQuitGameUI();
    }
}
