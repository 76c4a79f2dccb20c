/*
 * Lets a window be closed by itself or by the queue, with _isClosing making the first of the two
 * win. Close tells the queue through TellClosed, ManagerClose answers through end, and both leave
 * the hiding to SelfClose, which a derived window can override.
 */
#include "ui/windows/PopUpWithExitButton.h"

#include "framework/UIUtility.h"

COMPONENT_TYPE(PopUpWithExitButton, FIELD(_exitButton))

void PopUpWithExitButton::AskToOpen(bool overLap) {
    if (WindowManager::Instance().IsOpeningOrWaiting(_info))
        return;
    _info.Close = [this](const Callback<bool>& end) { ManagerClose(end); };
    Apply(overLap);
}

void PopUpWithExitButton::Show() {
    _isClosing = false;
    PopUpControler::Show();
}

void PopUpWithExitButton::Close() {
    if (!std::exchange(_isClosing, true))
        SelfClose([this] { TellClosed(); });
}

void PopUpWithExitButton::ManagerClose(const Callback<bool>& end) {
    // Answers even when it refuses, so the queue isn't left waiting for end.
    if (_isClosing || !UIUtility::CanObjectBeClickedNow(*_exitButton))
        return end(false);
    _isClosing = true;
    SelfClose([end] { end(true); });
}

void PopUpWithExitButton::SelfClose(const Callback<>& closed) {
    Hide();
    closed();
}
