/*
 * Shows the rewards of the targets that a score has reached and has MissionManager pay them on a
 * click. SetReward copies the targets and builds the items; CollectOnClick hands the same targets
 * back. A refresh of the missions closes the window without paying.
 */
#include "missions/window/GainRewardWindow.h"

#include "engine/core/Node.h"
#include "engine/widgets/Layout.h"
#include "engine/widgets/ScrollView.h"
#include "events/CreditsEvents.h"
#include "framework/TovrelEventManager.h"
#include "missions/rules/MissionManager.h"
#include "missions/window/RewardsHelper.h"
#include "progress/rules/RewardsManager.h"
#include "social/rules/ClubManager.h"
#include "ui/windows/PopWindowManager.h"

COMPONENT_TYPE(
    GainRewardWindow,
    FIELD(layoutGroup),
    OPTIONAL(scrollRect),
    OPTIONAL(leftArrowImage),
    OPTIONAL(rightArrowImage),
    OPERATION(CollectOnClick))

// Another day or another player: what is left of it waits in the mission window.
void GainRewardWindow::OnInit() {
    MissionManager::Instance().Event_MissionsFresh.Add(this, [this] { Close(); });
}

void GainRewardWindow::SetReward(const std::vector<MissionTargetRewardData>& targets) {
    for (const auto& [target, expansive] : targets)
        _targetRewardDataList.emplace_back(*target, expansive);
    for (const RewardNode& reward : MissionManager::Instance().GetRewards(targets))
        RewardsHelper::CreateRewardItem(reward, *layoutGroup);
    if (!scrollRect)
        return;
    scrollRect->scrolled.Add(this, &GainRewardWindow::RefreshArrow);
    // The items are new, so they are laid out first; RefreshArrow compares the width of the
    // content with that of the view.
    engine::LayOut(*layoutGroup);
    scrollRect->SetNormalizedPosition({});
    RefreshArrow();
}

// They show where more rewards lie.
void GainRewardWindow::RefreshArrow() {
    // Content of 900 in a view of 600 hides 300. At the left end only the right arrow shows, and
    // within a hundredth of an end that side counts as reached.
    const float hidden = layoutGroup->Size().x - scrollRect->GetNode().Size().x;
    const float place = scrollRect->NormalizedPosition().x;
    leftArrowImage->SetActive(hidden > 0 && place > 0.01f);
    rightArrowImage->SetActive(hidden > 0 && place < 0.99f);
}

void GainRewardWindow::CollectOnClick() {
    std::vector<MissionTargetRewardData> targets;
    // These pointers lead into the window's own list, which has to stay unchanged until
    // CollectTargets is done.
    for (const auto& [target, expansive] : _targetRewardDataList)
        targets.push_back({&target, expansive});
    const std::vector<RewardNode> paid = MissionManager::Instance().CollectTargets(targets);
    // What was really paid decides about the coins, not what the window showed.
    if (RewardsManager::GetRewardValueByType(paid, RewardType::Credits) > 0)
        TovrelEventManager::instance().Raise(CollectingCoinsEffectEvent{-1});
    Close();
    ClubManager::Instance().TryOpneChangeCardToPoints(
        [] { PopWindowManager::Instance()->TryPopCardSysSummary(); });
}
