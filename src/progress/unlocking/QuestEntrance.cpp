/*
 * Answers a click by reporting UnlockQuest to UnLockSystemController, as UnLockGuidView does for
 * its system on hiding, and then shows a localized tip.
 */
#include "progress/unlocking/QuestEntrance.h"

#include "config/LocalizationConfig.h"
#include "progress/rules/UnLockSystemController.h"
#include "ui/windows/CommonTipsController.h"

COMPONENT_TYPE(QuestEntrance, OPERATION(OnQuestClick))

void QuestEntrance::OnQuestClick() {
    UnLockSystemController::Instance().OnOpenGuideSystem(SystemType::UnlockQuest);
    CommonTipsController::Instance().ShowTips(LocalizationConfig::Instance().GetValue("comingSoon_tip"));
}
