/*
 * Keeps the moment at which the player left, in network time, and measures the absence against it.
 */
#include "shell/boot/ReloadGameManager.h"

#include "config/MapSettingConfig.h"
#include "engine/core/World.h"
#include "framework/NetworkTimeHelper.h"
#include "ui/scenes/ScenesController.h"
#include "utility/TimeUtility.h"

void ReloadGameManager::RecordTime() {
    _pauseTime = NetworkTimeHelper::Instance().GetNowTime();
}

bool ReloadGameManager::ShouldReload() const {
    if (!_pauseTime)
        return false;
    const DateTime now = NetworkTimeHelper::Instance().GetNowTime();
    const auto isAwayFor = [&](const char* setting, int minutes) {
        return now - *_pauseTime >= std::chrono::minutes(MapSettingConfig::Instance().Read(setting, minutes));
    };
    // The second rule is the shorter one but needs a new day: with 120 and 30 minutes, 23:50 to
    // 00:25 reloads, 23:50 to 00:10 doesn't.
    return isAwayFor("PauseMinutesOfReloadGame", 120) ||
        (!TimeUtility::IsSameDay(*_pauseTime, now) && isAwayFor("PauseMinutesOnNewDayOfReloadGame", 30));
}

void ReloadGameManager::PerformReload() {
    _pauseTime.reset();
    engine::World::Current().scenes.Open(ScenesController::StartLoadingSceneName);
}
