/*
 * A press of the button asks the season's controller for its primary view; no state is kept.
 */
#include "cards/season/CardCollectionEntrance.h"

#include "cards/season/CardSysSeasonActivityController.h"

COMPONENT_TYPE(CardCollectionEntrance, OPERATION(OnCollectionButtonDown))

void CardCollectionEntrance::OnCollectionButtonDown() {
    CardSysSeasonActivityController::Instance().PopPrimaryView();
}
