/*
 * Answers what a level needs and brings, from the table or, above it, by computing. Check demands
 * rows numbered from 1, so that a level can be found by index, and a last row that serves
 * LevelCalculationFormula as the pattern and is no level itself. Progress and windows both go
 * through GetLevelDataByLevel, so they work above the table too.
 */
#include "config/UserLevelConfig.h"

#include "config/MapSettingConfig.h"

void UserLevelConfig::Check(const std::vector<LevelConfigData>& rows, const TellMistake& tell) {
    if (rows.size() < 2)
        tell(rows.size(), "Level", "there must be a level and the pattern for those above the table");
    for (std::size_t row = 0; row < rows.size(); ++row) {
        if (rows[row].Level != static_cast<int>(row) + 1)
            tell(row, "Level", "must be " + std::to_string(row + 1) + ": every level has its row");
    }
}

LevelConfigData UserLevelConfig::GetLevelDataByLevel(int currLevel) const {
    if (Rows().empty()) // nobody rises
        return {.Level = currLevel, .RequiredXP = std::numeric_limits<std::int64_t>::max()};
    return currLevel <= MaxUserLevel() ? Rows()[std::max(currLevel, 1) - 1]
                                       : LevelCalculationFormula(currLevel);
}

LevelConfigData UserLevelConfig::LevelCalculationFormula(int currLevel) const {
    const LevelConfigData& highest = Rows()[MaxUserLevel() - 1];
    const int above = currLevel - MaxUserLevel();
    // Starts from the pattern, so the columns not set below, such as PopWindow, keep its values.
    LevelConfigData data = Rows().back();
    data.Level = currLevel;
    data.RequiredXP = highest.RequiredXP + GetOverStepLevelExp(currLevel);
    // The pattern holds the rise for each level: with 1000 in the highest row, 50 in the pattern
    // and 3 levels above, this gives 1150.
    data.RequiredXPBefore = highest.RequiredXPBefore + data.RequiredXPBefore * above;
    data.LevelUpBonusCredits = highest.LevelUpBonusCredits + data.LevelUpBonusCredits * above;
    data.AnalysisInAf = false;
    return data;
}

std::int64_t UserLevelConfig::GetOverStepLevelExp(int level) const {
    const auto steps = MapSettingConfig::Instance().GetSubLevelExp();
    std::int64_t cycleLevels = 0, cycleExperience = 0;
    for (const auto& [levels, experience] : steps) {
        cycleLevels += levels;
        cycleExperience += levels * experience;
    }
    const std::int64_t above = level - MaxUserLevel();
    if (above <= 0 || cycleLevels == 0)
        return 0;
    // Whole cycles first, then the rest step by step. With steps of 2 levels at 100 and 3 at 200,
    // a cycle is 5 levels and 800; 7 levels above the table need 800 + 2 * 100 = 1000.
    std::int64_t sum = above / cycleLevels * cycleExperience, rest = above % cycleLevels;
    for (const auto& [levels, experience] : steps) {
        const std::int64_t passed = std::min(rest, levels);
        sum += passed * experience;
        rest -= passed;
    }
    return sum;
}

float UserLevelConfig::GetLevelProgress(int currLevel, float levelPoint, bool isOriginal) const {
    const LevelConfigData next = GetLevelDataByLevel(currLevel + 1);
    return levelPoint / static_cast<float>(isOriginal ? next.RequiredXPBefore : next.RequiredXP);
}

std::optional<LevelConfigData> UserLevelConfig::GetLevelPopData(int preLevel, int curLevel) const {
    // Goes down from the top, so the highest window wins: from 3 to 6 it tries 6, 5 and 4.
    for (int level = curLevel; level > preLevel; --level) {
        if (const LevelConfigData data = GetLevelDataByLevel(level); data.PopWindow)
            return data;
    }
    return std::nullopt;
}
