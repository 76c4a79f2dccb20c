/*
 * Plays the click sound and then hides a panel, either at once or when the jump controller has
 * finished closing.
 */
#include "ui/widgets/PanelCloser.h"

#include "engine/core/Node.h"
#include "ui/audio/AudioManager.h"
#include "ui/effects/WidgetJumpController.h"

COMPONENT_TYPE(PanelCloser, OPTIONAL(_jumpController))

void PanelCloser::Close(engine::Ref<engine::Node> panel, Callback<> closed) {
    AudioManager::PlaySound(AudioType::Click);
    // Both ways share this step, so the callback always finds the panel already inactive.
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
