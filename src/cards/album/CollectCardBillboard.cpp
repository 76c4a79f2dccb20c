/*
 * Asks PopWindowManager for the card album when the billboard is clicked.
 */
#include "cards/album/CollectCardBillboard.h"

#include "ui/windows/PopWindowManager.h"

COMPONENT_TYPE(CollectCardBillboard, OPERATION(OnClick))

void CollectCardBillboard::OnClick() {
    PopWindowManager::Instance()->TryPopCollectCard();
}
