/*
 * Switches two nodes to opposite states; a template may leave out either of them.
 */
#include "framework/CloseAndOpenUI.h"

#include "engine/core/Node.h"

COMPONENT_TYPE(CloseAndOpenUI, OPTIONAL(OpenObject), OPTIONAL(CloseObject), OPERATION(UpdateState))

void CloseAndOpenUI::UpdateState(bool open) {
    if (OpenObject)
        OpenObject->SetActive(open);
    if (CloseObject)
        CloseObject->SetActive(!open);
}
