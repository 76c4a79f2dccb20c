/*
 * Shows how far a group is collected, as text and as the fill of a bar. Both values come from the
 * season controller at each call and none is kept, so UpdateView has to be called again after a
 * change.
 */
#include "cards/season/ZvsGroupProgressBar.h"

#include "cards/season/CardSysSeasonActivityController.h"
#include "engine/view/Image.h"
#include "engine/view/Text.h"

COMPONENT_TYPE(ZvsGroupProgressBar, FIELD(_collectNumText), FIELD(_collectSlideImage))

void ZvsGroupProgressBar::UpdateView(int groupId) {
    const CardSysSeasonActivityController& season = CardSysSeasonActivityController::Instance();
    _collectNumText->text = season.GetGroupCollectDetailById(groupId);
    _collectSlideImage->fill = season.GetGroupCollectPercentById(groupId);
}
