#pragma once
#include "config/ConfigTable.h"
#include "tables/AdBonusData.h"

// What players are offered in a machine for watching an ad.
class AdBonusConfig : public ConfigTable<AdBonusConfig, AdBonusData> {
public:
    static constexpr const char* Name = "AdBonus";
    static void Check(const std::vector<AdBonusData>& rows, const TellMistake& tell);

    const AdBonusData* GetAdBonusDataByAdType(std::string_view adType) const {
        return Find(&AdBonusData::BonusType, adType);
    }
    const AdBonusData* GetAdBonusDataByAdID(int id) const { return Find(&AdBonusData::AdTypeId, id); }
    bool AvailableForThisMachine(const std::string& machineName, int adTypeId) const;
    int GetRandomAdBonusRewardByAdType(std::string_view adType) const; // drawn

    // The offer for the spin that begins; null if there is none. Who has paid gets none.
    const AdBonusData* GetBestFitAdBonusData(const std::string& machineName) const;

    // For testers who don't want to wait: instead of the first rows' RequireSpinCount.
    void TestSetRequireSpinCounts(std::vector<int> counts) { _testSpinCounts = std::move(counts); }

private:
    bool SpinCountSatisfied(const AdBonusData& row) const;

    std::vector<int> _testSpinCounts;
};
