/*
 * Starts the old jackpots with the time since the last exit, then refreshes them every second in
 * an endless step.
 */
#include "core/features/PuzzleJackpotManager.h"

#include "core/features/JackpotManager.h"
#include "framework/NetworkTimeHelper.h"
#include "userdata/UserDeviceLocalData.h"

void PuzzleJackpotManager::Init() {
    const TimeSpan away =
        NetworkTimeHelper::Instance().GetNowTime() - UserDeviceLocalData::Instance().LastExitTime.Get();
    // Init comes first, so that the first refresh finds the pools set up.
    JackpotManager::Instance().Init(std::chrono::floor<std::chrono::seconds>(away).count());
    _steps.Start(RefreshPools());
}

engine::Step PuzzleJackpotManager::RefreshPools() {
    for (;;) {
        JackpotManager::Instance().RefreshJackpotPools();
        co_await engine::Seconds(1);
    }
}
