#pragma once
#include "engine/core/Node.h"
#include "framework/Callback.h"
#include "framework/SimpleSingleton.h"

#include <map>
#include <string>
#include <vector>

class WheelConfig;

// Makes the windows that the whole game shares, each once in a scene.
class UIManager : public SimpleSingleton<UIManager> {
public:
    engine::Node* LoadPopupAtPath(const std::string& path); // null if there is no such template
    void Forget(const engine::Node& popup);                 // it has had its time
    void CleanPopupsOnSceneLoad() { _loadedPopups.clear(); }

    // The window asks for its turn; null if there is none.
    template <class Popup>
    Popup* ShowPopup(const std::string& path) {
        engine::Node* node = LoadPopupAtPath(path);
        Popup* popup = node ? node->Get<Popup>() : nullptr;
        if (popup)
            popup->Open();
        return popup;
    }

    // Does nothing if this scene has not made the window yet.
    template <class Popup>
    void ClosePopup(const std::string& path) {
        const auto found = _loadedPopups.find(path);
        if (found == _loadedPopups.end() || !found->second)
            return;
        if (Popup* popup = found->second->template Get<Popup>())
            popup->Close();
    }

    void OpenQuitGameUI();
    void OpenScoreAppUi();
    void OpenMachineCommentUI();
    void OpenFeedBackUI(Callback<> sendSuccessCallback = {}); // called once the player has written
    void CickOpenFacebookLoginUI();                           // the player has asked for it
    void PopOpenFacebookLoginUI();                            // it is offered, once a day
    void OpenGoldenFingerUi();                                // the tester console, above the open window
    // The wheels of a machine's bonus game, which are not made here.
    void
    OpenWheelUI(engine::Node& wheelObject, std::vector<const WheelConfig*> wheelConfigs, Callback<> endFunc);

private:
    std::map<std::string, engine::Ref<engine::Node>> _loadedPopups;
};
