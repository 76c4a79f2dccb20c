#pragma once
#include "config/ConfigTable.h"
#include "tables/StoreDailyBonusData.h"
#include "utility/DateTime.h"

// The store's gift of credits, once a day. Each day in a row has a row of the table, and after the last one
// the first comes again; a day that was missed begins anew. Days begin at 08:00 by the player's own clock.
class StoreDailyBonusManager : public ConfigTable<StoreDailyBonusManager, StoreDailyBonusData> {
public:
    static constexpr const char* Name = "StoreDailyBonus";

    bool GetReward(); // false if there is none now

    bool IsColdingDown() const;     // nothing to collect now; always so until the server has told the time
    bool IsBroken() const;          // a day was missed, or nothing was ever collected
    int GetAccumulatedDays() const; // in a row, before today's; after the last one 0 again
    std::uint64_t CurrentReward() const;
    // Seconds since 1970.
    std::uint64_t GetNextEffectDate() const { return DayAfterLastBonus(1); } // the next can be collected
    std::uint64_t GetBreakSignDate() const { return DayAfterLastBonus(2); }  // it begins anew

private:
    int DaysSinceLastBonus() const;
    static std::uint64_t DayAfterLastBonus(int days);
};
