/*
 * Fills the daily page of the mission window: a score bar, a row of missions and the rewards
 * placed along the bar. The page listens to MissionManager and rebuilds itself through Refresh,
 * using its items again instead of making new ones. Each mission item also listens to its own
 * mission, so progress shows without a rebuild of the page. Clicks only open a window through
 * MissionController; nothing is paid here.
 */
#include "missions/window/MissionDailyContent.h"

#include "engine/core/Node.h"
#include "engine/view/Image.h"
#include "engine/view/Text.h"
#include "framework/TemplateHelper.h"
#include "missions/MissionController.h"
#include "missions/rules/MissionManager.h"
#include "missions/window/MissionPictures.h"
#include "utility/StringUtility.h"

COMPONENT_TYPE(
    DailyMissionItem,
    FIELD(LockedObjects),
    FIELD(DoingObjects),
    FIELD(FinishObjects),
    FIELD(CollectedObjects),
    FIELD(iconImage),
    FIELD(progressSlider),
    FIELD(titleText),
    FIELD(targetText),
    FIELD(progressText),
    FIELD(creditText),
    FIELD(scoreText),
    OPERATION(CollectOnClick))
COMPONENT_TYPE(
    DailyMissionTargetItem, FIELD(scoreText), FIELD(finishObj), FIELD(collectedObj), OPERATION(ItemOnClick))
COMPONENT_TYPE(
    MissionDailyContent,
    FIELD(slider),
    FIELD(progressText),
    FIELD(missionRoot),
    FIELD(missionTargetRoot),
    FIELD(recycle),
    FIELD(missionTemplate),
    FIELD(targetTemplate))

using namespace engine;

// --- a mission

void DailyMissionItem::ResetMission(Mission& mission) {
    // Items are used again for other missions. Without this the old mission would go on refreshing
    // the item, and one set twice would be listened to twice.
    Clear();
    _mission = &mission;
    mission.Event_StateChanged.Add(this, &DailyMissionItem::Refresh);
    mission.Event_ProgressChanged.Add(this, &DailyMissionItem::Refresh);
    Refresh();
}

void DailyMissionItem::Refresh() {
    const MissionColumns& data = _mission->GetMissionData();
    const MissionState state = _mission->GetState();
    const auto& missions = _mission->Missionchain->GetMissionList();
    // The number is the mission's place in its chain, counted from 1: the third is "MISSION 3".
    titleText->text =
        "MISSION " + std::to_string(std::ranges::find(missions, &*_mission) - missions.begin() + 1);
    ShowMissionPicture(*iconImage, data);
    targetText->text = data.TargetTip;
    creditText->text = StringUtility::FormatNumberStringWithComma(static_cast<std::uint64_t>(data.Credits));
    scoreText->text = "+" + std::to_string(data.PassScore);
    // A collected mission shows a full bar whatever its progress says.
    progressSlider->fill = state == MissionState::Collected ? 1 : _mission->GetProgressValue();
    progressText->text = _mission->GetProgressStr();

    const std::pair<MissionState, const std::vector<Ref<Node>>&> views[] = {
        {MissionState::Lock, LockedObjects},
        {MissionState::Doing, DoingObjects},
        {MissionState::Finish, FinishObjects},
        {MissionState::Collected, CollectedObjects},
    };
    // Nodes of the current state are shown, the others hidden. The lists are handled in order, so
    // a node that stands in two of them ends up as the later one says.
    for (const auto& [of, nodes] : views) {
        for (const Ref<Node>& node : nodes)
            node->SetActive(of == state);
    }
}

void DailyMissionItem::CollectOnClick() {
    // The state is tested here too, as the click may come in a state that has nothing to collect.
    if (_mission && _mission->GetState() == MissionState::Finish &&
        MissionController::Instance().MayCollect())
        MissionController::Instance().ShowDailyMissionRewardWindow(
            *_mission, scoreText->GetNode().WorldPosition());
}

// Does nothing for an item without a mission, so ResetMission can call it the first time as well.
void DailyMissionItem::Clear() {
    if (!_mission)
        return;
    _mission->Event_StateChanged.RemoveAll(this);
    _mission->Event_ProgressChanged.RemoveAll(this);
    _mission = nullptr;
}

// --- a reward

void DailyMissionTargetItem::Reset(const NewMissionTargetData& target) {
    const MissionManager& missions = MissionManager::Instance();
    // Only the id is kept, not a pointer to the target. ItemOnClick looks it up afresh, so the
    // item doesn't depend on the target staying in place.
    _targetId = target.ID;
    const bool isCollected = missions.HasMissionTargetFinish(target.ID, /*expansive=*/false);
    scoreText->text = std::to_string(target.Score);
    collectedObj->SetActive(isCollected);
    // Shown only for a reward that is reached and not yet collected. ItemOnClick reads this node
    // as its permission, so hiding it for another reason would also block the click.
    finishObj->SetActive(
        !isCollected &&
        missions.GetScore(MissionFreshType::Daily) >= static_cast<std::uint64_t>(target.Score));
}

void DailyMissionTargetItem::ItemOnClick() {
    const MissionGroup* group = MissionManager::Instance().GetGroupByType(MissionFreshType::Daily);
    if (!group || !finishObj->IsActiveSelf())
        return;
    const auto target = std::ranges::find(group->MissionTargets(), _targetId, &NewMissionTargetData::ID);
    // If the target is no longer in the group, the click does nothing.
    if (target != group->MissionTargets().end())
        MissionController::Instance().ShowGainRewardWindow({{*target, /*expansive=*/false}});
}

// --- the page

void MissionDailyContent::OnCreate() {
    MissionManager& missions = MissionManager::Instance();
    missions.Event_MissionsFresh.Add(this, &MissionDailyContent::Refresh);
    missions.Event_DailyScoreChanged.Add(this, &MissionDailyContent::Refresh);
    // The type is ignored: a change in the count of another kind of mission refreshes this page
    // too.
    missions.Event_AvailableRewardCountChanged.Add(this, [this](MissionFreshType) { Refresh(); });
}

void MissionDailyContent::Refresh() {
    const MissionManager& manager = MissionManager::Instance();
    const MissionGroup* group = manager.GetGroupByType(MissionFreshType::Daily);
    if (!group)
        return; // testers look at the window at any time
    const std::uint64_t score = manager.GetScore(MissionFreshType::Daily);
    // Kept as a float, so that the divisions below don't cut the shares down to whole numbers.
    const auto total = static_cast<float>(group->TotalScore());
    // The score can go past the last target: 150 of 120 still fills the bar just once.
    slider->fill = std::min(static_cast<float>(score) / total, 1.0f);
    progressText->text = std::to_string(score) + "/" + std::to_string(group->TotalScore());

    const auto& chains = group->GetActiveMissionChains();
    // Only the first active chain is shown. Without one the list is empty and the row has no
    // items.
    const std::vector<Mission*> missions =
        chains.empty() ? std::vector<Mission*>() : chains.front()->GetMissionList();
    // Brings the list of used items to the number of missions. The loop after it relies on that,
    // as it takes both by the same index.
    TemplateHelper::AdjustTemplateItemCount(
        static_cast<int>(missions.size()),
        recycle,
        missionRoot,
        _usedDailyMissionItemList,
        _recycledDailyMissionItemList,
        missionTemplate);
    for (std::size_t i = 0; i < missions.size(); ++i)
        _usedDailyMissionItemList[i]->ResetMission(*missions[i]);

    const auto& targets = group->MissionTargets();
    TemplateHelper::AdjustTemplateItemCount(
        static_cast<int>(targets.size()),
        recycle,
        missionTargetRoot,
        _usedDailyTargetItemList,
        _recycledDailyTargetItemList,
        targetTemplate);
    for (std::size_t i = 0; i < targets.size(); ++i) {
        DailyMissionTargetItem& item = *_usedDailyTargetItemList[i];
        item.Reset(*targets[i]);
        // Places the reward along the bar, measured from the middle. With a total of 120 and a
        // width of 800, a target at 30 has a share of 0.25 and lies at -200, and the one at 120
        // lies at the right end, 400.
        const float share = static_cast<float>(targets[i]->Score) / total;
        item.GetNode().SetPosition({(share - 0.5f) * missionTargetRoot->Size().x, 0});
    }
}
