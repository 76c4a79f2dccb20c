#include "shell/boot/GameManager.h"

#include "assets/MachineAssetManager.h"
#include "config/ActivityConfig.h"
#include "config/ConfigManager.h"
#include "config/MachineUnlockSettingConfig.h"
#include "core/features/JackpotManagerNew.h"
#include "core/features/LongLuckyPeriodManager.h"
#include "core/features/PuzzleJackpotManager.h"
#include "core/features/RTPCtrlManager.h"
#include "engine/core/World.h"
#include "framework/NetworkTimeHelper.h"
#include "framework/PopViewManager.h"
#include "lobby/rules/MachineUnlockManager.h"
#include "machine/MachineController.h"
#include "shell/account/UserDataUIController.h"
#include "shell/boot/VersionHelper.h"
#include "shell/scenes/LoadingManager.h"
#include "shell/windows/BackButtonManager.h"
#include "userdata/UserDeviceLocalData.h"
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
    Init<RTPCtrlManager>, // hears of credits before all others
    Init<PopViewManager>, // the views of those below
    Init<BackButtonManager>,
    Init<MachineAssetManager>,
    Init<MachineUnlockManager>,
    Init<MachineUnlockSettingConfig>, // the machines of the lobby, as the server has them by now
    Init<ActivityConfig>,             // and its events
    Create<MachineController>,
    Init<PuzzleJackpotManager>,
    SystemUtility::Set60FPS,
    Init<LongLuckyPeriodManager>,
    Init<JackpotManagerNew>,
    Init<LoadingManager>,
    UserDataUIController::Init,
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
    _steps.Start(Tick());
    engine::World::Current().input.onPause.Add(this, &GameManager::OnPause);
    engine::World::Current().application.onQuit.Add(this, &GameManager::OnExit);
}

void GameManager::TutorialEnd() {
    UserDeviceLocalData::Instance().IsFirstEnterGame = false;
}

engine::Step GameManager::Tick() {
    for (;; co_await engine::NextFrame())
        JackpotManagerNew::Instance().Tick(static_cast<float>(engine::World::Current().clock.Delta()));
}

void GameManager::OnPause(bool isAway) {
    if (isAway)
        OnExit(); // nobody knows whether the player comes back
}

void GameManager::OnExit() {
    UserDeviceLocalData& records = UserDeviceLocalData::Instance();
    records.LastExitTime = NetworkTimeHelper::Instance().GetNowTime();
    records.Save();
}
