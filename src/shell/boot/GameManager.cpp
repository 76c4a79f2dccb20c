#include "shell/boot/GameManager.h"

#include "assets/MachineAssetManager.h"
#include "config/ConfigManager.h"
#include "core/features/RTPCtrlManager.h"
#include "framework/PopViewManager.h"
#include "lobby/rules/MachineUnlockManager.h"
#include "machine/MachineController.h"
#include "shell/boot/VersionHelper.h"
#include "shell/scenes/LoadingManager.h"
#include "shell/windows/BackButtonManager.h"
#include "utility/SystemUtility.h"

#include <utility>

namespace {

template <class Manager>
void Create() {
    Manager::Instance();
}

template <class Manager>
void Init() {
    Manager::Instance().Init();
}

// Each line may rely on those above it.
constexpr void (*kManagers[])() = {
    ConfigManager::Init,
    Create<RTPCtrlManager>,
    Init<PopViewManager>, // the views of those below
    Init<BackButtonManager>,
    Init<MachineAssetManager>,
    Init<MachineUnlockManager>,
    Create<MachineController>,
    SystemUtility::Set60FPS,
    Init<LoadingManager>,
    VersionHelper::VersionProcessing,
    VersionHelper::WriteVersion,
};

} // namespace

engine::Step GameManager::InitCoroutine() {
    if (std::exchange(_isInit, true))
        co_return;
    for (const auto start : kManagers) {
        start();
        co_await engine::NextFrame(); // the loading screen stays alive
    }
}
