#include "shell/windows/QuitGameUIController.h"

#include "engine/core/World.h"
#include "framework/UIUtility.h"

COMPONENT_TYPE(QuitGameUIController, FIELD(_exitButton), OPERATION(Quit))

void QuitGameUIController::Open() {
    if (WindowManager::Instance().IsOpeningOrWaiting(_info))
        return;
    _info.Close = [this](const Callback<bool>& end) { ManagerClose(end); };
    PopUpControler::Open();
}

void QuitGameUIController::Quit() {
    engine::World::Current().application.Quit();
}

// The back key means the same as the button, if that is free to be touched.
void QuitGameUIController::ManagerClose(const Callback<bool>& end) {
    const bool canClose = UIUtility::CanObjectBeClickedNow(*_exitButton);
    if (canClose)
        Hide();
    end(canClose);
}
