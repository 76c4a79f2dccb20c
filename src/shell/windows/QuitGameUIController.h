#pragma once
#include "ui/windows/PopUpWithExitButton.h"

// Asks whether to leave the game.
class QuitGameUIController : public PopUpWithExitButton {
    COMPONENT(QuitGameUIController, PopUpWithExitButton)
public:
    void Quit();
};
