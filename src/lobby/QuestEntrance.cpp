/*
 * Answers a click on the quest button by reporting UnlockQuest to the unlock system's guide, then
 * showing the text stored under comingSoon_tip.
 */
#include "lobby/QuestEntrance.h"

#include "config/LocalizationConfig.h"
#include "lobby/CommonTipsController.h"
#include "lobby/rules/UnLockSystemController.h"

COMPONENT_TYPE(QuestEntrance, OPERATION(OnQuestClick))

void QuestEntrance::OnQuestClick() {
    UnLockSystemController::Instance().OnOpenGuideSystem(SystemType::UnlockQuest);
    CommonTipsController::Instance().ShowTips(LocalizationConfig::Instance().GetValue("comingSoon_tip"));
}
