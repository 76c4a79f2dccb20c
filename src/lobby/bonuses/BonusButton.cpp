/*
 * Shows exactly one of three nodes. Without the server's time it is the offline one, whatever the
 * caller passes; with it, canCollect chooses between the other two.
 */
#include "lobby/bonuses/BonusButton.h"

#include "engine/core/Node.h"
#include "framework/NetworkTimeHelper.h"

COMPONENT_TYPE(
    BonusButton,
    FIELD(_canCollectionButton),
    FIELD(_nextTimeButton),
    FIELD(_officeLineButton),
    OPERATION(OnPointerClick))

void BonusButton::ChangeButtonState(bool canCollect) {
    const bool isOnline = NetworkTimeHelper::Instance().IsServerTimeGetted();
    _canCollectionButton->SetActive(isOnline && canCollect);
    _nextTimeButton->SetActive(isOnline && !canCollect);
    _officeLineButton->SetActive(!isOnline);
}
