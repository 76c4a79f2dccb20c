#pragma once
#include "shell/windows/PopUpControler.h"

// Asks whether to leave the game.
class QuitGameUIController : public PopUpControler {
    COMPONENT(QuitGameUIController, PopUpControler)
public:
    void Open() override; // once, however often it is asked for
    void Quit();

private:
    void ManagerClose(const Callback<bool>& end);

    engine::Ref<engine::Node> _exitButton; // with which the player stays
};
