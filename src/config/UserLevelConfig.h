#pragma once
#include "config/ConfigTable.h"
#include "tables/LevelConfigData.h"

#include <optional>

// What players need for each level and get with it. There is no last level: those above the table are
// computed.
class UserLevelConfig : public ConfigTable<UserLevelConfig, LevelConfigData> {
public:
    static constexpr const char* Name = "LevelConfig";
    static void Check(const std::vector<LevelConfigData>& rows, const TellMistake& tell);

    // A new player has level 0, for which the row of level 1 counts.
    LevelConfigData GetLevelDataByLevel(int currLevel) const;

    // How much more a level above the table needs than the highest one in it.
    std::int64_t GetOverStepLevelExp(int level) const;

    // The part of the way to the next level that the points cover; isOriginal asks the older table.
    float GetLevelProgress(int currLevel, float levelPoint, bool isOriginal) const;

    // The highest of the levels just reached that has a window.
    std::optional<LevelConfigData> GetLevelPopData(int preLevel, int curLevel) const;

private:
    LevelConfigData LevelCalculationFormula(int currLevel) const;
    int MaxUserLevel() const { return static_cast<int>(Rows().size()) - 1; } // of the table
};
