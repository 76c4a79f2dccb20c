/*
 * Shows the week's targets as a row of nodes, with bubbles for those that have a reward. OnVisible
 * gives each node its target and the current score; the node sets its own look, then fetches a
 * bubble from the window and fills it. Bubbles live under bubbleRoot and are made anew whenever
 * the window is shown.
 */
#include "missions/window/WeeklyRewardDetailWindow.h"

#include "engine/core/Node.h"
#include "engine/view/Image.h"
#include "engine/view/Text.h"
#include "framework/UIUtility.h"
#include "missions/rules/MissionManager.h"
#include "missions/window/RewardsHelper.h"

COMPONENT_TYPE(
    WeeklyRewardBubble,
    FIELD(normalContent),
    FIELD(collectedContent),
    FIELD(rewardRoot),
    FIELD(rewardIconImage),
    FIELD(normalGiftSprite),
    FIELD(specialGiftSprite))
COMPONENT_TYPE(
    WeeklyRewardNode,
    FIELD(bubbleStyle),
    FIELD(normalBgSprite),
    FIELD(collectedBgSprite),
    FIELD(image),
    FIELD(scoreText))
COMPONENT_TYPE(WeeklyRewardDetailWindow, FIELD(nodeList), FIELD(bubbleTemplates), FIELD(bubbleRoot))

void WeeklyRewardBubble::ResetData(const NewMissionTargetData& target, bool isFinish, bool isLast) {
    normalContent->SetActive(!isFinish);
    collectedContent->SetActive(isFinish);
    rewardIconImage->sprite = isLast ? specialGiftSprite : normalGiftSprite;
    for (const RewardNode& reward :
         MissionManager::Instance().GetRewardByTarget(target, /*expansive=*/false, /*limited=*/false))
        UIUtility::CreateObj("Map/Mission/RewardRow", &*rewardRoot)->Get<RewardItem>()->ResetData(reward);
}

void WeeklyRewardNode::ResetData(
    const NewMissionTargetData& target,
    std::uint64_t score,
    const WeeklyRewardDetailWindow& window,
    bool isLastReward) {
    // Reaching the score exactly is enough: 100 of 100 is finished.
    const bool isFinish = score >= static_cast<std::uint64_t>(target.Score);
    scoreText->text = std::to_string(target.Score);
    image->sprite = isFinish ? collectedBgSprite : normalBgSprite;
    // A target without a reward still shows its score, but gets no bubble.
    if (target.Reward != 0)
        window.FetchBubble(bubbleStyle, GetNode().WorldPosition()).ResetData(target, isFinish, isLastReward);
}

void WeeklyRewardDetailWindow::OnVisible(bool visible) {
    const MissionManager& missions = MissionManager::Instance();
    const MissionGroup* group = missions.GetGroupByType(MissionFreshType::Weekly);
    // Done before the early return, so that hiding the window or having no weekly group also
    // clears the old bubbles.
    UIUtility::DestroyAllChildren(*bubbleRoot);
    if (!visible || !group)
        return; // testers look at the window at any time
    const auto& targets = group->MissionTargets();
    // Searched from the end, because the final targets may have no reward. If the fourth of five
    // is the last with one, its bubble gets the special gift. With no reward at all this is
    // rend(), which must not be dereferenced.
    const auto last =
        std::ranges::find_if(targets.rbegin(), targets.rend(), [](const NewMissionTargetData* target) {
            return target->Reward != 0;
        });
    // The layout and the mission data may differ in length; only pairs are filled.
    for (std::size_t i = 0; i < std::min(nodeList.size(), targets.size()); ++i)
        nodeList[i]->ResetData(
            *targets[i],
            missions.GetScore(MissionFreshType::Weekly),
            *this,
            last != targets.rend() && targets[i] == *last);
}

WeeklyRewardBubble& WeeklyRewardDetailWindow::FetchBubble(int style, engine::Vec2 position) const {
    const auto index = static_cast<std::size_t>(style);
    // A style out of range takes the first template, and so does a negative one, which turns into
    // a huge index. The list therefore needs at least one entry.
    engine::Node* bubble =
        UIUtility::CreateObj(bubbleTemplates[index < bubbleTemplates.size() ? index : 0], &*bubbleRoot);
    bubble->SetWorldPosition(position);
    return *bubble->Get<WeeklyRewardBubble>();
}
