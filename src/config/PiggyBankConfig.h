#pragma once
#include "config/Bands.h"
#include "tables/PiggyBankData.h"

// How fast the piggy bank fills, by the coins that it has.
class PiggyBankConfig : public ConfigTable<PiggyBankConfig, PiggyBankData> {
public:
    static constexpr const char* Name = "PiggyBank";
    static void Check(const std::vector<PiggyBankData>& rows, const TellMistake& tell) {
        CheckBands(rows, &PiggyBankData::MinCredits, &PiggyBankData::MaxCredits, 0, tell);
    }

    // Null without a table.
    const PiggyBankData* GetFirstPiggyBankData() const { return Rows().empty() ? nullptr : &Rows().front(); }
    const PiggyBankData* GetLastPiggyBankData() const { return Rows().empty() ? nullptr : &Rows().back(); }
    const PiggyBankData* FindPiggyBankDataWithCoins(int coins) const {
        return FindBand(&PiggyBankData::MinCredits, coins);
    }
};
