#pragma once
#include "config/ConfigTable.h"
#include "tables/BetUnlockSettingData.h"

// How high players of a level may bet. From the last level of the table on nothing changes any more.
class BetUnlockSettingConfig : public ConfigTable<BetUnlockSettingConfig, BetUnlockSettingData> {
public:
    static constexpr const char* Name = "BetUnlockSetting";
    static void Check(const std::vector<BetUnlockSettingData>& rows, const TellMistake& tell);

    // On VIP machines every bet is open.
    std::uint64_t GetMaxBet(std::string_view machineName, int level) const;
    // With ignoreLockBet the machine's highest bet, whatever the level.
    std::uint64_t GetMaxBetByBetOption(std::string_view machineName, int level, bool ignoreLockBet) const;

    std::uint64_t GetMaxBetJustByLevel(int level) const; // in the open machine, which may be a VIP machine

    bool IsMaxBet(int level) const { return level == std::ssize(Rows()); } // opens the highest bet of all
    bool IsSameBet(int oldLevel, int newLevel) const { return IndexAt(oldLevel) == IndexAt(newLevel); }

private:
    int IndexAt(int level) const; // in the lists of BetOptionConfig
};
