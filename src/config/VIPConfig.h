#pragma once
#include "config/ConfigTable.h"
#include "tables/VIPData.h"

// VIP levels, what they need and what they add.
class VIPConfig : public ConfigTable<VIPConfig, VIPData> {
public:
    static constexpr const char* Name = "VIP";
    static constexpr const char* _imageDirPath = "Images/UI/VIP/"; // icons have the names of their levels
    static constexpr const char* _superVipIconName = "SuperVipIcon";
    static void Check(const std::vector<VIPData>& rows, const TellMistake& tell);

    int GetSpecialOfferIDByLevel(int level) const; // 0 if it has none
    int GetPointAboutVIPLevel(int currPoint) const;

    // Levels above the highest count as that. Null for one that doesn't exist.
    const VIPData* FindVIPDataByLevel(int level) const;
    const VIPData* FindSuperVIPData() const;

private:
    const VIPData* Top() const; // the highest level; null without a table
};
