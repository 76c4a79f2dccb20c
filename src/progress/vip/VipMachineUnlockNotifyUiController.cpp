/*
 * Prepares and opens the notice for a new VIP level in one static call. _isWaitingForOpen stays
 * set from the first Open until Hide, so that further calls in between do nothing, while a hidden
 * notice can be opened again.
 */
#include "progress/vip/VipMachineUnlockNotifyUiController.h"

#include "config/VIPConfig.h"
#include "engine/core/Node.h"
#include "engine/view/Image.h"
#include "engine/view/Text.h"
#include "lobby/rules/MachineUnlockManager.h"
#include "progress/rules/VIPSystem.h"
#include "ui/windows/UIManager.h"

COMPONENT_TYPE(VipMachineUnlockNotifyUiController, FIELD(UnlockCountText), FIELD(VipLevel), FIELD(VipIcon))

void VipMachineUnlockNotifyUiController::HandleVipLvUp(int level) {
    const std::size_t count = MachineUnlockUtility::NewUnlockVipMachineList(level).size();
    const VIPData* vip = VIPConfig::Instance().FindVIPDataByLevel(level);
    // Checked before the window is loaded, so that a level without new machines or without a row
    // leaves no empty notice behind.
    if (count == 0 || !vip)
        return;
    auto* notice = UIManager::Instance()
                       .LoadPopupAtPath("Map/VipMachine/VipMachineUnlockNotifyUi")
                       ->Get<VipMachineUnlockNotifyUiController>();
    notice->UnlockCountText->text = std::to_string(count);
    notice->VipLevel->text = VIPSystem::LevelTitle(level);
    notice->VipIcon->sprite = VIPConfig::_imageDirPath + vip->VIPLevelName;
    notice->Open();
}

void VipMachineUnlockNotifyUiController::Open() {
    // std::exchange sets the flag and returns its old value: the first call gets false and goes on
    // to the base, a second gets true and stops.
    if (!std::exchange(_isWaitingForOpen, true))
        PopUpControler::Open();
}

void VipMachineUnlockNotifyUiController::Hide() {
    _isWaitingForOpen = false;
    PopUpControler::Hide();
}
