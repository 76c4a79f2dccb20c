/*
 * Fills a tip view with today's missions and one made-up target, shown by three kinds of target
 * item. OnInit sets everything up once the view starts, and a click on the collect button plays a
 * burst of stars that raises a local score without touching the missions' own.
 */
#include "missions/window/MissionSample.h"

#include "engine/core/Node.h"
#include "engine/view/Text.h"
#include "missions/in_machine/PassMissionPopView.h"
#include "missions/rules/MissionManager.h"
#include "missions/window/MissionCollectAnimaView.h"
#include "missions/window/MissionTargetItems.h"

COMPONENT_TYPE(
    MissionSample,
    FIELD(burst),
    FIELD(gift),
    FIELD(star),
    FIELD(collectButton),
    FIELD(scoreText),
    FIELD(missionItems),
    FIELD(weeklyItem),
    FIELD(vipItem),
    FIELD(listItem),
    OPERATION(CollectOnClick))

void MissionSample::OnInit() {
    const MissionGroup* today = MissionManager::Instance().GetGroupByType(MissionFreshType::Daily);
    const std::vector<Mission*> missions = today && !today->GetActiveMissionChains().empty()
        ? today->GetActiveMissionChains().front()->GetMissionList()
        : std::vector<Mission*>();
    for (std::size_t i = 0; i < missionItems.size(); ++i) {
        // Items beyond the day's missions get null: with two missions and three items, the third
        // has none.
        missionItems[i]->ResetMission(i < missions.size() ? missions[i] : nullptr);
        missionItems[i]->ShowPlace(static_cast<int>(i));
    }

    // A member, not a local, because vipItem keeps a pointer to it for later clicks.
    _target.Score = 30;
    _target.Reward = _target.ExpensiveReward = 101; // credits
    _target.ExpansiveLevel = 3;
    _target.ImageName = _target.ExpansiveImageImageName = "Reward";
    _target.TextureName = _target.ExpansiveTextureName = "Credits";
    weeklyItem->Reset(_target);
    vipItem->ResetData(_target, MissionFreshType::Daily);
    listItem->UpdateMissionTarget(_target, "Images/Icons/medal", /*hasCollected=*/true);
}

void MissionSample::CollectOnClick() {
    // Hidden until the burst reports its end, so that two bursts can't overlap.
    collectButton->SetActive(false);
    burst->PlayScoreFlyAnima(
        "Images/Icons/star_large",
        8,
        gift->WorldPosition(),
        star->WorldPosition(),
        [this] { scoreText->text = std::to_string(_score += 10); },
        [this] { collectButton->SetActive(true); });
}
