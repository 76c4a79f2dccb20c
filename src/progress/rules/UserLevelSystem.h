#pragma once
#include "framework/SimpleSingleton.h"
#include "tables/LevelConfigData.h"

#include <cstdint>
#include <string>
#include <vector>

struct LevelData;
struct UserDataLoadEvent;

// The player's level: spins give experience, and each level reached pays a bonus.
class UserLevelSystem : public SimpleSingleton<UserLevelSystem> {
public:
    UserLevelSystem();

    void AddLevelXP(std::int64_t points, bool save); // may pass several levels at once

    const LevelData& CurrUserLevelData() const;
    int Level() const;
    const LevelConfigData& CurrUserLevelConfigData() const { return _current; }
    const LevelConfigData& NextUserLevelConfigData() const { return _next; } // says what the next level needs
    // Of the levels that follow the old one, up to the new one.
    std::vector<LevelConfigData> GetConfigsByLevelRange(int oldLevel, int newLevel) const;
    static std::string GetAnalysicKey(int level); // of milestones; empty for other levels

    void SetLevel(const LevelData& level); // whatever it was, without the bonus of new levels; not saved
    void TestCleanLevel();                 // for testers: back to level 1

private:
    void OnUserDataLoad(const UserDataLoadEvent&) { UpdateUserLevelData(); }
    void UpdateUserLevelData();
    void AddUserLevelUpBonus(int oldLevel, int newLevel);

    LevelConfigData _current, _next;
};
