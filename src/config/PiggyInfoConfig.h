#pragma once
#include "config/Bands.h"
#include "tables/PiggyInfoData.h"

// The product that breaks the piggy bank, and what a new one holds, by the number of the bank.
class PiggyInfoConfig : public ConfigTable<PiggyInfoConfig, PiggyInfoData> {
public:
    static constexpr const char* Name = "PiggyInfo";
    static void Check(const std::vector<PiggyInfoData>& rows, const TellMistake& tell) {
        CheckBands(rows, &PiggyInfoData::MinPayTimes, &PiggyInfoData::MaxPayTimes, 1, tell);
    }

    const PiggyInfoData* FindPiggyInfoDataWithPayTimes(int times) const {
        return FindBand(&PiggyInfoData::MinPayTimes, times);
    }
};
