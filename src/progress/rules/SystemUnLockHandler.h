#pragma once
#include "engine/core/Enum.h"

#include <optional>
#include <string>
#include <vector>

ENUM(SystemUnLockType, Level)

// What the player has to reach before a feature opens: one or several conditions, all of which must hold.
class SystemUnLockHandler {
public:
    void AddUnlockHandlers(SystemUnLockType type, int target) { _conditions.push_back({type, target}); }
    bool ShouldUnlockSystem() const;

private:
    struct Condition {
        SystemUnLockType type;
        int target;
    };
    std::vector<Condition> _conditions;
};

namespace UnLockSystemHandlerFactory {

// From the texts of a table, such as "Level" and "5"; several are separated by ";". Null if they don't read,
// or name no condition.
std::optional<SystemUnLockHandler>
CreateUnlockHandler(const std::string& unlockTypes, const std::string& unlockParams);

} // namespace UnLockSystemHandlerFactory
