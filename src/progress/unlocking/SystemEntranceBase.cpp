/*
 * Keeps the look of an entrance in step with UnLockSystemController and starts the guide when its
 * turn comes. While enabled, the entrance is in the guide queue under its _type, and each frame it
 * compares its lock with the controller's answer. Once the guide runs, that check stands back:
 * UnLockGuidView calls PlayUnlockEffect, the lock view raises onUnlocked, and OnLockBroken then
 * shows the entrance as open.
 */
#include "progress/unlocking/SystemEntranceBase.h"

#include "engine/core/Node.h"
#include "engine/view/Button.h"
#include "engine/view/Image.h"
#include "progress/rules/UnLockSystemController.h"
#include "progress/unlocking/SystemEntranceLockView.h"
#include "progress/unlocking/UnLockGuidView.h"
#include "ui/scenes/ScenesController.h"
#include "ui/windows/PopWindowManager.h"
#include "ui/windows/WindowManager.h"

using namespace engine;

COMPONENT_TYPE(
    SystemEntranceBase,
    FIELD(_type),
    FIELD(ClickButton),
    FIELD(NormalView),
    FIELD(GrayIcon),
    FIELD(_lockView))

namespace {

constexpr Color kShade{0x88, 0x80, 0xB8, 0xFF};

// The queue of windows is also empty while scenes change, when nobody would see the guide.
bool IsLobbyAtRest() {
    const PopWindowManager& windows = *PopWindowManager::Instance();
    return !ScenesController::Instance().IsAsyncLoading() &&
        !WindowManager::Instance().IsThereOpeningWindow() && !windows.WillPopLevelUp() &&
        !windows.IsTipShown();
}

} // namespace

void SystemEntranceBase::OnStart() {
    _lockView->Init(_type);
    _lockView->onUnlocked.Add(this, &SystemEntranceBase::OnLockBroken);
}

void SystemEntranceBase::OnEnable() {
    UnLockSystemController& systems = UnLockSystemController::Instance();
    systems.AddGuideQueue(_type);
    SetLockView(!systems.IsGuidedSystem(_type));
}

void SystemEntranceBase::OnDisable() {
    UnLockSystemController::Instance().RemoveGuideQueue(_type);
}

void SystemEntranceBase::OnFrame() {
    UnLockSystemController& systems = UnLockSystemController::Instance();
    if (systems.IsGuiding(_type))
        return; // the guide has the lock broken when it is time
    const bool isOpen = systems.IsGuidedSystem(_type);
    // Equal values mean a mismatch, since one is the opposite of the other. The views are thus
    // switched only when the controller's answer has changed.
    if (isOpen == _isLocked)
        SetLockView(!isOpen);
    // TryGuideSystem stands last so that the controller is asked only when the guide's window
    // could open right away.
    if (!isOpen && IsLobbyAtRest() && systems.TryGuideSystem(_type))
        PopWindowManager::Instance()
            ->TryPopWindow("Common/GuideUnlockSystem")
            ->Get<UnLockGuidView>()
            ->Init(*this);
}

void SystemEntranceBase::PlayUnlockEffect() {
    _lockView->Unlock();
}

void SystemEntranceBase::SetLockView(bool isLocked) {
    // UnLockGuidView waits for this flag through IsLocked before it lets touches through, so it
    // has to change together with the views.
    _isLocked = isLocked;
    _lockView->GetNode().SetActive(isLocked);
    for (const Ref<Node>& view : NormalView)
        view->SetActive(!isLocked);
    for (const Ref<Image>& icon : GrayIcon)
        icon->color = isLocked ? kShade : Color();
}
