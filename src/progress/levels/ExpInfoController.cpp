/*
 * Writes the experience points, the points needed for the next level and their ratio into a text
 * while its root node is active. Show switches the node, and OnFrame keeps the text current.
 */
#include "progress/levels/ExpInfoController.h"

#include "engine/core/Node.h"
#include "engine/view/Text.h"
#include "progress/rules/UserLevelSystem.h"
#include "userdata/LevelData.h"
#include "utility/StringUtility.h"

#include <array>
#include <cstdio>

COMPONENT_TYPE(ExpInfoController, FIELD(_expInfoRoot), FIELD(_expinfoText))

void ExpInfoController::Show(bool isShown) {
    _expInfoRoot->SetActive(isShown);
    // Fills the text at once, so that no old numbers appear before the next frame.
    OnFrame();
}

void ExpInfoController::OnFrame() {
    if (!_expInfoRoot->IsActive())
        return;
    const UserLevelSystem& levels = UserLevelSystem::Instance();
    const float points = levels.CurrUserLevelData().LevelPoint;
    const std::int64_t needed = levels.NextUserLevelConfigData().RequiredXP;
    const auto amount = [](auto value) {
        return StringUtility::ConvertDigitalULongToString(static_cast<std::uint64_t>(value));
    };
    std::array<char, 16> share{};
    // With 250 of 1000 points this gives 25.0%; the doubled sign prints a single one.
    std::snprintf(share.data(), share.size(), "%.1f%%", 100 * points / static_cast<float>(needed));
    _expinfoText->text = amount(points) + "/" + amount(needed) + "(" + share.data() + ")";
}
