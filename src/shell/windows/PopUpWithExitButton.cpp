/*
 * Lets the window manager ask this window to close, which it does only while its exit button can
 * be clicked.
 */
#include "shell/windows/PopUpWithExitButton.h"

#include "framework/UIUtility.h"

COMPONENT_TYPE(PopUpWithExitButton, FIELD(_exitButton))

void PopUpWithExitButton::Open() {
    // A window that is open or waiting isn't queued a second time.
    if (WindowManager::Instance().IsOpeningOrWaiting(_info))
        return;
    // Has to be set before Open passes _info to the queue.
    _info.Close = [this](const Callback<bool>& end) { ManagerClose(end); };
    PopUpControler::Open();
}

void PopUpWithExitButton::ManagerClose(const Callback<bool>& end) {
    const bool canClose = UIUtility::CanObjectBeClickedNow(*_exitButton);
    if (canClose)
        Hide();
    // Answered in both cases; false means that the window stays open.
    end(canClose);
}
