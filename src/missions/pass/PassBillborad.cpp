/*
 * Answers a touch on the panel: either a tip with the level that is needed, or the window with the
 * daily missions.
 */
#include "missions/pass/PassBillborad.h"

#include "missions/MissionController.h"
#include "missions/rules/MissionManager.h"
#include "progress/rules/UnLockSystemConfig.h"
#include "progress/rules/UnLockSystemController.h"
#include "ui/windows/CommonTipsController.h"

COMPONENT_TYPE(PassBillborad, OPERATION(OnClick))

void PassBillborad::OnBoardClick() {
    const SystemUnlockHandleData* row = UnLockSystemConfig::Instance().GetData(SystemType::UnlockQuest);
    // The tip needs the row for its level. Without a row the touch goes on to the missions, which
    // open only once their manager is initialised.
    if (!UnLockSystemController::Instance().IsGuidedSystem(SystemType::UnlockQuest) && row)
        CommonTipsController::Instance().ShowTips(
            "You need to reach level " + row->UnlockParams + " to unlock this event.");
    else if (MissionManager::Instance().Inited())
        MissionController::Instance().PopMissionWindow(MissionFreshType::Daily);
}
