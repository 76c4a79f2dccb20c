/*
 * Makes shared popups on demand and keeps them in a map by path, so that a second request in the
 * scene gets the same node. Most openers go through ShowPopup, which leaves the moment of showing
 * to the window's Open; the others call the node or its component directly.
 */
#include "ui/windows/UIManager.h"

#include "framework/UIUtility.h"
#include "lobby/feedback/FeedBackController.h"
#include "lobby/feedback/MachineCommentController.h"
#include "lobby/feedback/ScoreAppUiControler.h"
#include "machine/bonus_views/MachineWheel.h"
#include "shell/windows/QuitGameUIController.h"
#include "social/friends/FacebookLoginBehaviour.h"
#include "userdata/UserSocial.h"

using namespace engine;

namespace {

constexpr const char* kFacebookLoginPath = "Map/Friend/FacebookLoginUI";

} // namespace

Node* UIManager::LoadPopupAtPath(const std::string& path) {
    // A missing template leaves an empty entry, as does a destroyed popup, so the next call tries
    // to make it again.
    Ref<Node>& popup = _loadedPopups[path];
    if (!popup) {
        popup = UIUtility::InstantiateUI(path);
        if (popup)
            popup->SetActive(false); // until its turn comes
    }
    return popup;
}

void UIManager::Forget(const Node& popup) {
    std::erase_if(_loadedPopups, [&popup](const auto& loaded) { return loaded.second == &popup; });
}

void UIManager::OpenQuitGameUI() {
    ShowPopup<QuitGameUIController>("Map/QuitGameUI");
}

void UIManager::OpenFeedBackUI(Callback<> sendSuccessCallback) {
    // The form may be one that was used before, so the callback is handed over even when it is
    // empty.
    if (auto* form = ShowPopup<FeedBackController>("Map/SettingPrefab/feedback"))
        form->SetSendSuccessCallback(std::move(sendSuccessCallback));
}

void UIManager::OpenScoreAppUi() {
    ShowPopup<ScoreAppUiControler>("Map/ScoreApp/ScoreAppUi");
}

void UIManager::OpenMachineCommentUI() {
    ShowPopup<MachineCommentController>("Map/MachineComment/MachineCommentUI");
}

void UIManager::CickOpenFacebookLoginUI() {
    if (!UserLoginStateHelper::RefuseInRound())
        ShowPopup<FacebookLoginBehaviour>(kFacebookLoginPath);
}

void UIManager::PopOpenFacebookLoginUI() {
    // Open is not called here: TryEnterLobbyShow decides whether the window appears.
    if (Node* window = LoadPopupAtPath(kFacebookLoginPath))
        window->Get<FacebookLoginBehaviour>()->TryEnterLobbyShow();
}

void UIManager::OpenGoldenFingerUi() {
    if (Node* console = LoadPopupAtPath("Map/UIBar/DebugConsole"))
        console->SetActive(true);
}

void UIManager::OpenWheelUI(
    Node& wheelObject, std::vector<const WheelConfig*> wheelConfigs, Callback<> endFunc) {
    wheelObject.SetActive(true);
    if (MachineWheel* wheel = wheelObject.Get<MachineWheel>()) {
        // Set before InitWheel, so that the callback is in place whatever the wheel does there.
        wheel->FinishEvent = std::move(endFunc);
        wheel->InitWheel(std::move(wheelConfigs));
    }
}
