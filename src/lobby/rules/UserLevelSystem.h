#pragma once
#include "framework/SimpleSingleton.h"
#include "tables/LevelConfigData.h"

#include <cstdint>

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

private:
    void OnUserDataLoad(const UserDataLoadEvent&) { UpdateUserLevelData(); }
    void UpdateUserLevelData();
    void AddUserLevelUpBonus(int oldLevel, int newLevel);

    LevelConfigData _current, _next;
};
