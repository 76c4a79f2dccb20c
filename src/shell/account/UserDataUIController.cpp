#include "shell/account/UserDataUIController.h"

#include "engine/core/Node.h"
#include "events/AccountEvents.h"
#include "framework/TovrelEventManager.h"
#include "framework/UIUtility.h"
#include "shell/scenes/ScenesController.h"

using namespace engine;

COMPONENT_TYPE(
    UserDataUIController,
    FIELD(LoadingObject),
    FIELD(ErrorObject),
    FIELD(AskObject),
    FIELD(NoticeObject),
    OPERATION(HideAll))

void UserDataUIController::Init() {
    UIUtility::CreateObj("Common/UserDataUI")->SetSurvivesSceneChange(true);
}

void UserDataUIController::OnCreate() {
    TovrelEventManager::instance().AddListener(this, &UserDataUIController::UserDataServerMessageProcess);
}

void UserDataUIController::UserDataServerMessageProcess(const UserDataServerEvent& event) {
    using enum UserDataServerEvent::ShowUI;
    const bool isPlaying = ScenesController::GetCurrSceneName() != ScenesController::StartLoadingSceneName;
    switch (event.ShowUi) {
    case Error:
        UpdateUIState(isPlaying ? ErrorObject : nullptr);
        return;
    case Loading:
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

void UserDataUIController::UpdateUIState(Node* panel) {
    for (Node* other : {&*LoadingObject, &*ErrorObject, &*AskObject, &*NoticeObject})
        other->SetActive(other == panel);
}
