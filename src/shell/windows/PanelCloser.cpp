/*
 * Plays the click and keeps the callback until the window has gone, by its animation or at once.
 */
#include "shell/windows/PanelCloser.h"

#include "engine/animation/Animator.h"
#include "shell/audio/AudioManager.h"

COMPONENT_TYPE(PanelCloser, OPTIONAL(_jump), OPERATION(OnClosed))

void PanelCloser::Close(Callback<bool> closed) {
    AudioManager::PlaySound(AudioType::Click);
    // Stored before the trigger, because OnClosed may follow directly and End reads it.
    _closed = std::move(closed);
    if (_jump)
        _jump->SetTrigger("close");
    else
        OnClosed();
}

void PanelCloser::End(bool isClosed) {
    // Emptied before the call: if the callback hides the window, OnDisable finds nothing left to
    // report, so each closing is reported once.
    if (const Callback<bool> closed = std::exchange(_closed, {}))
        closed(isClosed);
}
