/*
 * Writes the player's points and the way to the next level whenever the window is shown. With 200
 * points and a next level at 500 it writes "200/500" and a note of 300 points to go; at the top,
 * just the points.
 */
#include "progress/vip/VIPUIController.h"

#include "config/VIPConfig.h"
#include "engine/core/Node.h"
#include "engine/view/Image.h"
#include "engine/view/Text.h"
#include "progress/rules/VIPSystem.h"
#include "utility/StringUtility.h"

COMPONENT_TYPE(VIPUIController, FIELD(NextLevelIcon), FIELD(CurrPointText), FIELD(NextLevelNoteText))

void VIPUIController::Show() {
    PopUpWithExitButton::Show();
    ShowVIPPoint();
}

void VIPUIController::ShowVIPPoint() {
    const VIPSystem& vip = VIPSystem::Instance();
    const VIPData* next = vip.GetNextLevelVIPInforData();
    if (!next)
        return;
    const auto write = [](int points) { return StringUtility::FormatNumberStringWithComma(points); };
    const bool isTop = next->VIPLeveL == vip.Level();
    // At the top the next row is the player's own, so the icon and the note are hidden; the texts
    // written to them below are then not seen.
    NextLevelIcon->GetNode().SetActive(!isTop);
    NextLevelNoteText->GetNode().SetActive(!isTop);
    CurrPointText->text = write(vip.Points()) + (isTop ? "" : "/" + write(next->VIPLevelNeedPoint));
    NextLevelIcon->sprite = VIPConfig::_imageDirPath + next->VIPLevelName;
    NextLevelNoteText->text =
        write(next->VIPLevelNeedPoint - vip.Points()) + " points to " + VIPSystem::LevelTitle(next->VIPLeveL);
}
