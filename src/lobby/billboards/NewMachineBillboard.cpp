/*
 * Picks one machine from those the player's level has opened, by this board's place in the list,
 * and shows its picture. An unlock event repeats the choice, so the board can change its machine
 * or leave while the lobby is open. A click only raises an event with the machine's name.
 */
#include "lobby/billboards/NewMachineBillboard.h"

#include "engine/core/Node.h"
#include "engine/view/Image.h"
#include "events/LobbyEvents.h"
#include "framework/TovrelEventManager.h"
#include "lobby/rules/MachineUnlockManager.h"
#include "progress/rules/UserLevelSystem.h"
#include "ui/audio/AudioManager.h"
#include "ui/billboards/BillBoardManager.h"

COMPONENT_TYPE(NewMachineBillboard, FIELD(_openedLater), OPERATION(OnBoardClick))

void NewMachineBillboard::OnStart() {
    TovrelEventManager::instance().AddListener(this, &NewMachineBillboard::OnMachineUnlock);
    ChooseMachine();
}

void NewMachineBillboard::ChooseMachine() {
    const MachineUnlockManager& unlocks = MachineUnlockManager::Instance();
    std::vector<std::string> machines =
        MachineUnlockUtility::MachinesUnlockedByLevel(UserLevelSystem::Instance().Level());
    // The level alone isn't enough: machines that are hidden or still locked go first, so that
    // they take up no place in the count.
    std::erase_if(machines, [&](const std::string& machine) {
        return !unlocks.CheckMachineShouldShow(machine) || !unlocks.CheckMachineUnlock(machine);
    });
    // With two machines left, the boards numbered 0 and 1 show one each, and number 2 removes
    // itself instead of reading past the end.
    if (_openedLater >= std::ssize(machines)) {
        BillBoardManager::Instance().Delete(*this);
        return;
    }
    _machineName = machines[static_cast<std::size_t>(_openedLater)];
    GetNode().Get<engine::Image>()->sprite = "Images/Lobby/" + _machineName + "_board";
}

void NewMachineBillboard::OnBoardClick() {
    AudioManager::PlaySound(AudioType::Click);
    TovrelEventManager::instance().Raise(ScrollAndClickEvent{_machineName});
}
