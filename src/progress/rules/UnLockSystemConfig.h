#pragma once
#include "config/ConfigTable.h"
#include "tables/SystemUnlockHandleData.h"

// Which features open later than the game itself, when, and what players are told about them.
class UnLockSystemConfig : public ConfigTable<UnLockSystemConfig, SystemUnlockHandleData, SystemConfig> {
public:
    static constexpr const char* Name = "SystemUnlockHandle";
    static void Check(const std::vector<SystemUnlockHandleData>& rows, const TellMistake& tell);

    const SystemUnlockHandleData* GetData(SystemType type) const { // null for a feature without a row
        return Find(&SystemUnlockHandleData::SystemType, type);
    }
};
