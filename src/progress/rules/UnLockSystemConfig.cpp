/*
 * Checks the table of features that open later. It reports each mistake and goes on, so one row
 * can be told for both columns.
 */
#include "progress/rules/UnLockSystemConfig.h"

#include "progress/rules/SystemUnLockHandler.h"

void UnLockSystemConfig::Check(const std::vector<SystemUnlockHandleData>& rows, const TellMistake& tell) {
    for (std::size_t row = 0; row < rows.size(); ++row) {
        const SystemUnlockHandleData& data = rows[row];
        if (data.SystemType == SystemType::None ||
            std::ranges::count(rows, data.SystemType, &SystemUnlockHandleData::SystemType) > 1)
            tell(row, "SystemType", "each row has a feature of its own");
        // ShouldUnlockSystem in UnLockSystemController relies on texts that read, as it uses the
        // handler straight away.
        if (!UnLockSystemHandlerFactory::CreateUnlockHandler(data.UnlockTypes, data.UnlockParams))
            tell(row, "UnlockParams", "must be a level for each Level in UnlockTypes");
    }
}
