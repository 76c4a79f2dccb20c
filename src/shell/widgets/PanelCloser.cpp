/*
 * Plays the click, then hides the panel and reports it, either through the jump controller or at
 * once if there is none.
 */
#include "shell/widgets/PanelCloser.h"

#include "engine/core/Node.h"
#include "shell/audio/AudioManager.h"
#include "shell/effects/WidgetJumpController.h"

COMPONENT_TYPE(PanelCloser, OPTIONAL(_jumpController))

void PanelCloser::Close(engine::Ref<engine::Node> panel, Callback<> closed) {
    AudioManager::PlaySound(AudioType::Click);
    // Holds its own copies, since the controller may call it after Close has returned. The panel
    // is already inactive when the callback runs.
    const auto hide = [panel, closed = std::move(closed)] {
        panel->SetActive(false);
        if (closed)
            closed();
    };
    if (_jumpController)
        _jumpController->Open(false, hide);
    else
        hide();
}
