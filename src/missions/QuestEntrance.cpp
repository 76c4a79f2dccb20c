/*
 * Handles a click on the entrance: opens the mission window on its daily page, or shows a tip
 * while the missions are not initialised.
 */
#include "missions/QuestEntrance.h"

#include "config/LocalizationConfig.h"
#include "missions/MissionController.h"
#include "missions/rules/MissionManager.h"
#include "progress/rules/UnLockSystemController.h"
#include "sdk/analytics/AnalysisManager.h"
#include "ui/windows/CommonTipsController.h"

COMPONENT_TYPE(QuestEntrance, OPERATION(OnQuestClick))

void QuestEntrance::OnQuestClick() {
    // Reported before the check below, so it also happens when the click only brings the tip. The
    // analytics call at the end does not.
    UnLockSystemController::Instance().OnOpenGuideSystem(SystemType::UnlockQuest);
    if (!MissionManager::Instance().Inited()) {
        CommonTipsController::Instance().ShowTips(LocalizationConfig::Instance().GetValue("comingSoon_tip"));
        return;
    }
    MissionController::Instance().PopMissionWindow(MissionFreshType::Daily);
    AnalysisManager::Instance().OnMainMapItemClick(MainMapItemType::Type_Challenge);
}
