/*
 * Shows one of two texts for a refused code; all reasons but AlreadyGot share the second.
 */
#include "social/mail/NoGiftBehaviour.h"

#include "engine/core/Node.h"
#include "social/mail/GiftHelper.h"

COMPONENT_TYPE(NoGiftBehaviour, FIELD(_alreadyGotText), FIELD(_runOutText))

void NoGiftBehaviour::SetType(NoGiftType type) {
    _alreadyGotText->SetActive(type == NoGiftType::AlreadyGot);
    _runOutText->SetActive(type != NoGiftType::AlreadyGot);
}
