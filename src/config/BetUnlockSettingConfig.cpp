/*
 * Turns a level into an index by its own table, and the index into a bet by BetOptionConfig, so
 * the same level can mean different amounts on different machines. GetMaxBet adds the rule for VIP
 * machines.
 */
#include "config/BetUnlockSettingConfig.h"

#include "config/BetOptionConfig.h"
#include "config/MachineUnlockSettingConfig.h"
#include "core/spin/CoreMachine.h"
#include "core/spin/PlayedMachine.h"

void BetUnlockSettingConfig::Check(const std::vector<BetUnlockSettingData>& rows, const TellMistake& tell) {
    int highest = 0;
    for (std::size_t row = 0; row < rows.size(); ++row) {
        // IndexAt finds a row by its position and never reads Level, so a gap or a swapped row
        // would give players the index of another level.
        if (rows[row].Level != static_cast<int>(row) + 1)
            tell(row, "Level", "must be " + std::to_string(row + 1) + ": every level has its row");
        // Two levels may share an index; IsSameBet tells such levels.
        if (rows[row].BetOptionsIndex < highest)
            tell(row, "BetOptionsIndex", "a new level must not take bets away");
        highest = rows[row].BetOptionsIndex;
    }
}

std::uint64_t BetUnlockSettingConfig::GetMaxBet(std::string_view machineName, int level) const {
    const bool isVip = MachineUnlockSettingConfig::Instance().IsVipMachine(machineName);
    return GetMaxBetByBetOption(machineName, level, isVip);
}

std::uint64_t BetUnlockSettingConfig::GetMaxBetByBetOption(
    std::string_view machineName, int level, bool ignoreLockBet) const {
    return BetOptionConfig::Instance().GetMachineBetOptionByIndex(machineName, IndexAt(level), ignoreLockBet);
}

std::uint64_t BetUnlockSettingConfig::GetMaxBetJustByLevel(int level) const {
    // The VIP rule isn't applied here, so the level limits the bet on a VIP machine as well.
    const CoreMachine* machine = PlayedMachine::Instance().Core;
    return GetMaxBetByBetOption(machine ? machine->Name() : "", level, /*ignoreLockBet=*/false);
}

int BetUnlockSettingConfig::IndexAt(int level) const {
    const int last = static_cast<int>(Rows().size());
    // With 50 rows, level 80 reads the last and level 0 the first. The empty table is handled
    // first, because the limits of clamp would be 1 and 0.
    return last == 0 ? 0 : Rows()[std::clamp(level, 1, last) - 1].BetOptionsIndex;
}
