/*
 * Swaps two objects by one flag: OpenObject is active if it is true, CloseObject if not.
 */
#include "lobby/ChangeObjectButton.h"

#include "engine/core/Node.h"

COMPONENT_TYPE(ChangeObjectButton, FIELD(OpenObject), FIELD(CloseObject))

void ChangeObjectButton::UpdateButtonState(bool isOpen) {
    OpenObject->SetActive(isOpen);
    CloseObject->SetActive(!isOpen);
}
