#pragma once
#include "framework/SimpleSingleton.h"

struct LevelData {
    float Level = 1, LevelPoint = 0;
};

// What the player has reached.
class UserBasicData : public SimpleSingleton<UserBasicData> {
public:
    bool IsFirstSpin = true;
    const LevelData& UserLevel() const { return _userLevel; }

    void Save() {}

private:
    LevelData _userLevel;
};
