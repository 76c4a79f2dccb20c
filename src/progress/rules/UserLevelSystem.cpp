/*
 * Turns points into experience, carries that over into levels and pays for each level passed. The
 * level and experience live in UserBasicData, while _current and _next are copies of the table
 * rows for that level and the one after, so UpdateUserLevelData has to run whenever the stored
 * level changes. AddLevelXP stores the new state first, then pays the bonuses, saves if asked, and
 * only after that raises its level-up events and reports to analytics. Loaded user data and
 * SetLevel renew the rows too, but pay nothing.
 */
#include "progress/rules/UserLevelSystem.h"

#include "config/UserLevelConfig.h"
#include "core/features/RTPCtrlManager.h"
#include "engine/core/World.h"
#include "events/AccountEvents.h"
#include "events/LobbyEvents.h"
#include "events/ProgressEvents.h"
#include "framework/TovrelEventManager.h"
#include "progress/rules/VIPSystem.h"
#include "sdk/analytics/AnalysisManager.h"
#include "sdk/analytics/AppsFlyerAdapter.h"
#include "userdata/CreditsManager.h"
#include "userdata/UserBasicData.h"

namespace {

constexpr int kEndOfProtection = 6, kFirstPayLevel = 18; // for analytics

} // namespace

UserLevelSystem::UserLevelSystem() {
    UpdateUserLevelData();
    TovrelEventManager::instance().AddListener(this, &UserLevelSystem::OnUserDataLoad);
    engine::Status& status = engine::World::Current().status;
    status.Add(this, "level", [this] { return Level(); });
    status.Add(this, "experience", [this] { return CurrUserLevelData().LevelPoint; });
}

const LevelData& UserLevelSystem::CurrUserLevelData() const {
    return UserBasicData::Instance().UserLevel();
}

int UserLevelSystem::Level() const {
    return static_cast<int>(CurrUserLevelData().Level);
}

// The old level is left out and the new one included: from 3 to 5 gives the rows of 4 and 5. If
// newLevel isn't above oldLevel, the list is empty.
std::vector<LevelConfigData> UserLevelSystem::GetConfigsByLevelRange(int oldLevel, int newLevel) const {
    std::vector<LevelConfigData> rows;
    for (int level = oldLevel + 1; level <= newLevel; ++level)
        rows.push_back(UserLevelConfig::Instance().GetLevelDataByLevel(level));
    return rows;
}

// The tens from 10 to 100 have a key: 30 gives "T0Q3" and 100 gives "T0Q10", while 20 has one of
// its own. AddLevelXP asks only about the level it ends on.
std::string UserLevelSystem::GetAnalysicKey(int level) {
    if (level < 10 || level > 100 || level % 10 != 0)
        return "";
    return level == 20 ? "U8X0" : "T0Q" + std::to_string(level / 10);
}

void UserLevelSystem::TestCleanLevel() {
    SetLevel({1, 0});
    UserBasicData::Instance().Save();
}

void UserLevelSystem::SetLevel(const LevelData& level) {
    UserBasicData::Instance().SetUserLevelData(level, /*save=*/false);
    UpdateUserLevelData();
}

void UserLevelSystem::UpdateUserLevelData() {
    const UserLevelConfig& levels = UserLevelConfig::Instance();
    const int before = _current.Level;
    _current = levels.GetLevelDataByLevel(Level());
    _next = levels.GetLevelDataByLevel(Level() + 1);
    // Raised after both rows are replaced, so that listeners asking for them get those of the new
    // level. A reload at the same level renews the rows without an event.
    if (_current.Level != before)
        TovrelEventManager::instance().Raise(UserLevelChangeEvent());
}

// In single precision, as players' experience has always been counted.
void UserLevelSystem::AddLevelXP(std::int64_t points, bool save) {
    if (points < 1)
        return;
    UserBasicData& user = UserBasicData::Instance();
    LevelData data = user.UserLevel();
    const int oldLevel = Level();
    // The multiplier is that of the level held before the gain, and it applies to all the points
    // even if they carry the player up several levels.
    data.LevelPoint += static_cast<float>(points * _current.XPBetMultiplier);
    LevelConfigData next = _next;
    // RequiredXP is what it costs to reach a row from the level before, and the rest carries over.
    // With 250 experience at level 1, and rows 2, 3 and 4 needing 100 each, the player ends at
    // level 3 with 50 left.
    while (data.LevelPoint >= static_cast<float>(next.RequiredXP)) {
        data.LevelPoint -= static_cast<float>(next.RequiredXP);
        data.Level = static_cast<float>(next.Level);
        next = UserLevelConfig::Instance().GetLevelDataByLevel(next.Level + 1);
    }
    user.SetUserLevelData(data, /*save=*/false);
    const int newLevel = Level();
    if (newLevel != oldLevel) {
        // Has to come before the events below: UserLevelUpEvent hands out a pointer to _current,
        // which must be the row of the new level by then.
        UpdateUserLevelData();
        AddUserLevelUpBonus(oldLevel, newLevel);
    }
    // The steps above pass save=false, the bonuses included, which leaves the choice to this one
    // place.
    if (save)
        user.Save();
    if (newLevel == oldLevel)
        return;
    TovrelEventManager& events = TovrelEventManager::instance();
    events.Raise(LevelupEvent{oldLevel, newLevel});
    events.Raise(MachineUnlockEvent());
    events.Raise(UserLevelUpEvent{&_current});
    AnalysisManager& analysis = AnalysisManager::Instance();
    analysis.PlayerLevelup(newLevel);
    if (const std::string key = GetAnalysicKey(newLevel); !key.empty())
        analysis.PlayerLevelUp1(key);
    if (newLevel == kEndOfProtection)
        analysis.PlayerEndProtectionLevel();
    if (newLevel == kFirstPayLevel)
        analysis.ReachFirstPayLevel();
}

// For all levels passed at once.
void UserLevelSystem::AddUserLevelUpBonus(int oldLevel, int newLevel) {
    // Summed over the rows first, so that credits, VIP points and lucky are each added once: two
    // levels with 1000 and 1500 credits pay 2500 in a single change.
    std::int64_t credits = 0, vipPoints = 0, lucky = 0;
    const std::vector<LevelConfigData> rows = GetConfigsByLevelRange(oldLevel, newLevel);
    for (const LevelConfigData& row : rows) {
        credits += row.LevelUpBonusCredits;
        vipPoints += row.LevelUpBonusVIPPoints;
        lucky += row.LevelUpBonusLTLucky;
    }
    CreditsManager::Instance().AddCredits(
        static_cast<std::uint64_t>(credits), CreditsChangeSource::LevelUpBonus, /*save=*/false);
    VIPSystem::Instance().AddVIPPoint(static_cast<int>(vipPoints), /*save=*/false);
    RTPCtrlManager::Instance().AddLucky(lucky, /*save=*/false);
    AnalysisManager::Instance().LevelUp(newLevel, credits, lucky);
    // Goes through each level passed, whereas LevelUp above gets only the last one together with
    // the sums.
    for (const LevelConfigData& row : rows) {
        if (row.AnalysisInAf)
            AppsFlyerAdapter::Instance().LevelupAchieved(row.Level);
    }
}
