#pragma once
#include "config/ConfigTable.h"
#include "progress/rules/RewardNode.h"
#include "tables/DailyBonusData.h"

// What players get once a day for coming. Each day in a row pays more, up to the last row of the table, which
// then stays; a day that was missed begins anew. Who comes back after a long time has the richer rewards of
// the table for a week, once.
//
// Days are those of the player's own calendar and count from 0.
class DailyBonusManager : public ConfigTable<DailyBonusManager, DailyBonusData> {
public:
    static constexpr const char* Name = "DailyBonus";

    bool CanGainDailyBonus() const; // never before the server has told the time
    void RefreshDayBonus();         // works out what today pays
    const std::vector<RewardNode>& Rewards() const { return _rewards; } // the last answer to that
    bool GetDayBonus(); // pays exactly this, if it is still to be had

    int GetSerialLoginDay() const; // how many days in a row came before
    int GetBonusIndex() const;     // its row in the table
    bool IsBackFlowBonus() const;  // the richer rewards count

    const DailyBonusData& GetDailyBonusDataByDay(int day) const;
    std::vector<RewardNode> GetRewardsByDay(int day) const; // without what VIP levels add
    std::int64_t GetBaseBonus(int day) const;               // the credits among them
    std::int64_t GetAdditionBonus(int day) const;           // what VIP levels add to these
    std::int64_t GetLowerBonus(int day) const;              // or those of players who were not away, if less
    bool IsRewardRecieved(int day) const;

private:
    int DaysSinceLastBonus() const;
    void UpdateLoginDay();

    std::vector<RewardNode> _rewards;
};
