#include "activities/rules/OpenMachineActivity.h"

#include "lobby/rules/MachineUnlockManager.h"
#include "utility/StringParsing.h"

bool OpenMachineActivity::OpenActivity() {
    ActivityBase::OpenActivity();
    MachineUnlockManager& unlocks = MachineUnlockManager::Instance();
    unlocks.PrepareToUnlockMachines(Machines(), MachineUnlockReason::Activity);
    unlocks.UnlockMachines(Machines(), MachineUnlockReason::Activity);
    return true;
}

void OpenMachineActivity::CloseActivity() {
    MachineUnlockManager& unlocks = MachineUnlockManager::Instance();
    unlocks.PrepareToLockMachines(Machines(), MachineUnlockReason::Activity);
    unlocks.LockMachines(Machines(), MachineUnlockReason::Activity);
    ActivityBase::CloseActivity();
}

std::vector<std::string> OpenMachineActivity::Machines() const {
    return StringUtility::Split(ActivityData.ActivityValue);
}
