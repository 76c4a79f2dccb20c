/*
 * Reads unlock conditions from a table's texts and checks them against the player. Types and
 * targets belong together by their position: "Level;Level" with "5;8" makes two conditions, and
 * level 8 meets both.
 */
#include "progress/rules/SystemUnLockHandler.h"

#include "progress/rules/UserLevelSystem.h"
#include "utility/NumberText.h"
#include "utility/StringParsing.h"

#include <algorithm>

bool SystemUnLockHandler::ShouldUnlockSystem() const {
    // A handler to which no condition was added counts as met.
    return std::ranges::all_of(_conditions, [](const Condition& condition) {
        switch (condition.type) {
        case SystemUnLockType::Level:
            return UserLevelSystem::Instance().Level() >= condition.target;
        }
        // Reached by a type without a case above: the feature stays locked until one is written.
        return false;
    });
}

std::optional<SystemUnLockHandler> UnLockSystemHandlerFactory::CreateUnlockHandler(
    const std::string& unlockTypes, const std::string& unlockParams) {
    const std::vector<std::string> types = StringUtility::Split(unlockTypes, ';');
    const std::vector<std::string> targets = StringUtility::Split(unlockParams, ';');
    // Also keeps targets[i] within its list below.
    if (types.size() != targets.size())
        return std::nullopt;
    SystemUnLockHandler handler;
    for (std::size_t i = 0; i < types.size(); ++i) {
        const auto type = engine::FromName<SystemUnLockType>(types[i]);
        const auto target = NumberText::Read<int>(targets[i]);
        if (!type || !target)
            return std::nullopt;
        handler.AddUnlockHandlers(*type, *target);
    }
    return handler;
}
