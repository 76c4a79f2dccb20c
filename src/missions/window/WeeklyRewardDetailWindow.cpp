#include "missions/window/WeeklyRewardDetailWindow.h"

#include "engine/core/Node.h"
#include "engine/view/Text.h"
#include "framework/UIUtility.h"
#include "missions/rules/MissionManager.h"
#include "missions/window/RewardsHelper.h"

COMPONENT_TYPE(WeeklyRewardNode, FIELD(scoreText), FIELD(rewardRoot), FIELD(collectedContent))
COMPONENT_TYPE(WeeklyRewardDetailWindow, FIELD(nodeRoot))

void WeeklyRewardNode::ResetData(const NewMissionTargetData& target) {
    const MissionManager& missions = MissionManager::Instance();
    scoreText->text = std::to_string(target.Score);
    collectedContent->SetActive(missions.HasMissionTargetFinish(target.ID, /*expansive=*/false));
    for (const RewardNode& reward :
         missions.GetRewardByTarget(target, /*expansive=*/false, /*limited=*/false))
        RewardsHelper::CreateRewardItem(reward, *rewardRoot);
}

void WeeklyRewardDetailWindow::OnInit() {
    const MissionGroup* group = MissionManager::Instance().GetGroupByType(MissionFreshType::Weekly);
    if (!group)
        return; // testers look at the window at any time
    for (const NewMissionTargetData* target : group->MissionTargets()) {
        if (target->Reward != 0)
            UIUtility::CreateObj("Map/Mission/WeeklyReward/WeeklyRewardNode", &*nodeRoot)
                ->Get<WeeklyRewardNode>()
                ->ResetData(*target);
    }
}
