#include "shell/account/UserDataUIController.h"

#include "engine/core/Node.h"
#include "engine/core/World.h"
#include "engine/view/Text.h"
#include "events/AccountEvents.h"
#include "events/CreditsEvents.h"
#include "framework/TovrelEventManager.h"
#include "framework/UIUtility.h"
#include "sdk/IdentityProvider.h"
#include "ui/audio/AudioManager.h"
#include "ui/scenes/ScenesController.h"
#include "ui/windows/CommonTipsController.h"
#include "userdata/UserSocial.h"

#include <algorithm>

using namespace engine;

COMPONENT_TYPE(
    UserDataUIController,
    FIELD(LoadingObject),
    FIELD(ErrorObject),
    FIELD(AskObject),
    FIELD(NoticeObject),
    FIELD(_loadingText),
    OPERATION(HideAll))

void UserDataUIController::Init() {
    UIUtility::CreateObj("Common/UserDataUI")->SetSurvivesSceneChange(true);
}

void UserDataUIController::OnCreate() {
    TovrelEventManager::instance().AddListener(this, &UserDataUIController::UserDataServerMessageProcess);
    TovrelEventManager::instance().AddListener(this, &UserDataUIController::UserLogoutMessageProcess);
    TovrelEventManager::instance().AddListener(this, &UserDataUIController::OnChangeRefused);
    TovrelEventManager::instance().AddListener(this, &UserDataUIController::OnLoginBonus);
    IdentityProvider::Instance().onQuestion.Add(this, &UserDataUIController::UpdateWindow);
    _window.Name = GetNode().Name();
    _window.Layer = GetNode().layer;
    _window.Open = [] {};
    // A change of scene closes all windows, but not this one.
    _window.ForceToCloseImmediately = [this] { WindowManager::Instance().OpenAbove(_window); };
    World::Current().status.Add(this, "accountPanel", [this] {
        const auto panels = Panels();
        const auto shown = std::ranges::find_if(panels, &Node::IsActive);
        return shown == panels.end() ? "None" : (*shown)->Name();
    });
}

void UserDataUIController::UserDataServerMessageProcess(const UserDataServerEvent& event) {
    using enum UserDataServerEvent::ShowUI;
    const bool isPlaying = ScenesController::GetCurrSceneName() != ScenesController::StartLoadingSceneName;
    switch (event.ShowUi) {
    case Error: // of a login that began with the game nobody has been told; the next start tries it again
        if (LoadingObject->IsActive())
            UpdateUIState(ErrorObject);
        return;
    case Loading:
    case Leaving:
        _loadingText->text = event.ShowUi == Loading ? "LOGGING IN..." : "LOGGING OUT...";
        UpdateUIState(isPlaying ? LoadingObject : nullptr);
        return;
    case Success:
    case NoOne:
        HideAll();
        return;
    case Ask:
        UpdateUIState(AskObject);
        return;
    case Notice:
        UpdateUIState(NoticeObject);
        return;
    }
}

void UserDataUIController::UserLogoutMessageProcess(const UserLogoutEvent& event) {
    if (event.ShowTips)
        CommonTipsController::Instance().ShowTips(
            event.LogoutType == UserSocialState::Apple ? "Logged out of Apple account!"
                                                       : "Logged out of Facebook!");
}

void UserDataUIController::OnChangeRefused(const AccountChangeRefusedEvent&) {
    CommonTipsController::Instance().ShowTips("Please finish your round first.");
}

void UserDataUIController::OnLoginBonus(const LoginBonusEvent&) {
    AudioManager::PlaySound(AudioType::DailyBonusCreditsRollUp);
    TovrelEventManager::instance().Raise(CoinTextTickEvent{/*seconds=*/1, /*to what the player has*/ -1});
}

void UserDataUIController::UpdateUIState(Node* panel) {
    for (Node* other : Panels())
        other->SetActive(false);
    if (panel) // it fills in what it shows as it opens, also if it was open for other data
        panel->SetActive(true);
    UpdateWindow();
}

void UserDataUIController::UpdateWindow() {
    const bool isOpen =
        IdentityProvider::Instance().Question() || std::ranges::any_of(Panels(), &Node::IsActive);
    if (std::exchange(_isWindowOpen, isOpen) == isOpen)
        return;
    if (isOpen)
        WindowManager::Instance().OpenAbove(_window);
    else
        WindowManager::Instance().TellClosed(_window);
}

std::array<Node*, 4> UserDataUIController::Panels() const {
    return {LoadingObject, ErrorObject, AskObject, NoticeObject};
}
