/*
 * Keeps a shown amount of experience apart from the real one and lets it catch up frame by frame.
 * The bar and both texts are written from the rule system each frame, so a new level needs no
 * event.
 */
#include "lobby/UserLevelUIController.h"

#include "engine/core/World.h"
#include "engine/view/Text.h"
#include "lobby/rules/UserLevelSystem.h"
#include "shell/widgets/ImageBar.h"
#include "userdata/LevelData.h"
#include "utility/StringUtility.h"

using namespace engine;

COMPONENT_TYPE(UserLevelUIController, FIELD(Ibar), FIELD(LevelText), FIELD(ExpText), FIELD(XPBarAddSpeed))

void UserLevelUIController::OnStart() {
    // Begins at the player's real points, so that the bar doesn't fill up from zero when it
    // appears.
    _upupNum = UserLevelSystem::Instance().CurrUserLevelData().LevelPoint;
}

void UserLevelUIController::OnFrame() {
    const UserLevelSystem& levels = UserLevelSystem::Instance();
    const auto needed = static_cast<float>(levels.NextUserLevelConfigData().RequiredXP);
    const float growth = XPBarAddSpeed * needed * static_cast<float>(World::Current().clock.Delta());
    // With 500 points needed, a speed of 1 and a frame of 0.02 seconds, the bar gains 10 points.
    // The minimum stops it at the real value, and pulls it down at once should that value fall.
    _upupNum = std::min(_upupNum + growth, levels.CurrUserLevelData().LevelPoint);
    Ibar->ChangeBarState(needed, _upupNum);
    LevelText->text = std::to_string(levels.Level());
    const auto write = [](float points) {
        return StringUtility::ConvertDigitalULongToString(static_cast<std::uint64_t>(points));
    };
    ExpText->text = write(_upupNum) + " / " + write(needed);
}
