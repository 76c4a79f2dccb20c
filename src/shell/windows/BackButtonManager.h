#pragma once
#include "framework/SimpleSingleton.h"

// What the back key does: it cancels a login, confirms a tip, closes the open window or menu, leaves the
// machine, or asks whether to leave the game.
class BackButtonManager : public SimpleSingleton<BackButtonManager> {
public:
    void Init();

private:
    void OnBack();
};
