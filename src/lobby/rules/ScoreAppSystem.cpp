#include "lobby/rules/ScoreAppSystem.h"

#include "config/MapSettingConfig.h"
#include "core/spin/CoreConfig.h"
#include "engine/core/World.h"
#include "framework/NetworkTimeHelper.h"
#include "userdata/CreditsManager.h"
#include "userdata/SaveOnce.h"
#include "userdata/UserBasicData.h"
#include "userdata/UserMachineData.h"

namespace {

constexpr std::chrono::days kNoDisturb{2};

// Nobody gains by a wrong clock here, so the device's own is good enough before the server has told the time.
DateTime DeviceNow() {
    const std::int64_t utc = engine::World::Current().clock.Utc();
    return NetworkTimeHelper::ConvertIntDateTime(utc + engine::Clock::ZoneOffset(utc));
}

} // namespace

bool ScoreAppSystem::CheckUserScoredRecord() const {
    return IsFirstScore() && !UserInNoDisturbState() &&
        UserMachineData::Instance().TotalSpinCount >
        MapSettingConfig::Instance().Read("TotalSpinCountToOpenScoreApp", 50);
}

// Either way: a clock that was ahead may have noted a moment that is still to come.
bool ScoreAppSystem::UserInNoDisturbState() const {
    return abs(DeviceNow() - UserBasicData::Instance().LastCloseScorePageTime.Get()) < kNoDisturb;
}

bool ScoreAppSystem::IsFirstScore() const {
    return UserBasicData::Instance().IsFirstScore;
}

void ScoreAppSystem::SetClosePageTime() {
    UserBasicData::Instance().LastCloseScorePageTime = DeviceNow();
}

void ScoreAppSystem::UserScoredApp() {
    const SaveOnce once;
    UserBasicData::Instance().IsFirstScore = false;
    CreditsManager::Instance().AddCredits(Reward(), CreditsChangeSource::RateGameBonus);
}

std::uint64_t ScoreAppSystem::Reward() {
    return static_cast<std::uint64_t>(CoreConfig::Instance().MiscConfig().ScoredInStoreReward);
}
