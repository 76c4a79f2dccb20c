#pragma once
#include "framework/SimpleSingleton.h"
#include "ui/windows/PopUpControler.h"

namespace engine {
class Text;
}
struct LoadSceneFinishedEvent;

// Tells that the store has a newer version: at the first visit to the lobby of each run, as long as this one
// is older than what VersionNotificationActivity has noted.
class VersionNotificationController : public SimpleSingleton<VersionNotificationController> {
public:
    void Init();

private:
    void OnLoadSceneFinished(const LoadSceneFinishedEvent& event);
    static void TryPopVersionNotification();

    bool _triedToPop = false;
};

// Its first button opens the game's page in the store. The second one, or the back key, closes the window; if
// players have to update, it ends the game.
class VersionNotificationPopWindow : public PopUpControler {
    COMPONENT(VersionNotificationPopWindow, PopUpControler)
public:
    void Open() override;
    void Show() override;
    void Hide() override { Leave(/*isForGood=*/true); }

    void OnYesClick();
    void OnNoClick();

private:
    engine::Ref<engine::Text> _noButtonText;
};
