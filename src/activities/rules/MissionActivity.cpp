#include "activities/rules/MissionActivity.h"

#include "events/LobbyEvents.h"
#include "framework/NetworkTimeHelper.h"
#include "framework/TovrelEventManager.h"
#include "lobby/rules/MachineUnlockManager.h"
#include "progress/rules/UnLockSystemController.h"
#include "userdata/UserBasicData.h"
#include "utility/StringParsing.h"

MissionActivity::MissionActivity(const ::ActivityData& data) : ActivityBase(data) {
    UnLockSystemController::Instance().OnSystemOpen.Add(this, &MissionActivity::OnSystemOpen);
}

bool MissionActivity::OpenActivity() {
    ActivityBase::OpenActivity();
    MachineUnlockManager::Instance().PrepareToUnlockMachines(Machines(), MachineUnlockReason::Quest);
    if (UnLockSystemController::Instance().IsGuidedSystem(SystemType::UnlockQuest))
        OnSystemOpen(SystemType::UnlockQuest);
    else // the lobby tells what will open them
        TovrelEventManager::instance().Raise(AskUnlockMachineEvent{Machines()});
    return true;
}

void MissionActivity::CloseActivity() {
    MachineUnlockManager& unlocks = MachineUnlockManager::Instance();
    unlocks.LockMachines(Machines(), MachineUnlockReason::Quest);
    unlocks.PrepareToLockMachines(Machines(), MachineUnlockReason::Quest);
    ActivityBase::CloseActivity();
}

bool MissionActivity::IsFirstOpen() const {
    return UserBasicData::Instance().MissionActiveStartTimeStamp <
        static_cast<std::uint64_t>(ActivityData.StartDate);
}

void MissionActivity::FreshData() {
    UserBasicData::Instance().MissionActiveStartTimeStamp = NetworkTimeHelper::Instance().GetNowTimeStamp();
}

void MissionActivity::OnSystemOpen(SystemType type) {
    if (type == SystemType::UnlockQuest)
        MachineUnlockManager::Instance().UnlockMachines(Machines(), MachineUnlockReason::Quest);
}

std::vector<std::string> MissionActivity::Machines() const {
    return StringUtility::Split(ActivityData.ActivityValue);
}
