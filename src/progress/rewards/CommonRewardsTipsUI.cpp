/*
 * Lists rewards in a scrollable window, one grid item for each entry. SetViews prepares the
 * entries, creates their views and remembers whether credits or cards were among them; Hide uses
 * these two flags to raise the coin effect and to offer the card summary.
 */
#include "progress/rewards/CommonRewardsTipsUI.h"

#include "engine/core/Enum.h"
#include "engine/core/Node.h"
#include "engine/view/Image.h"
#include "engine/view/Text.h"
#include "engine/widgets/Layout.h"
#include "engine/widgets/ScrollView.h"
#include "events/CreditsEvents.h"
#include "framework/TovrelEventManager.h"
#include "framework/UIUtility.h"
#include "progress/rules/RewardsManager.h"
#include "ui/windows/PopWindowManager.h"

COMPONENT_TYPE(CommonRewardsTipsGridView, FIELD(iconImage), FIELD(descText), FIELD(valueText))
COMPONENT_TYPE(CommonRewardsTipsUI, FIELD(_gridPrefab), FIELD(gridsParent), FIELD(_scroll), FIELD(titleText))

void CommonRewardsTipsGridView::SetView(const RewardNode& reward) {
    // The picture is found by the name of the enum value, so renaming a reward type means renaming
    // its sprite too.
    iconImage->sprite = "Images/Reward/" + std::string(engine::NameOf(reward.RewardType));
    descText->text = reward.RewardDesc;
    valueText->text = StringUtility::FormatNumberStringWithComma(reward.RewardValue);
}

void CommonRewardsTipsUI::SetViews(
    const std::vector<RewardNode>& rewards, const std::string& title, bool merge) {
    if (!title.empty()) // else its own
        titleText->text = title;
    std::vector<RewardNode> shown;
    for (RewardNode reward : merge ? RewardsManager::Merge(rewards) : rewards) {
        if (RewardsManager::IsCard(reward.RewardType)) { // are counted
            _hasCards = true;
            // A card's own value is replaced by a count. With merge, three cards of one type that
            // arrive here become one entry with the value 3; without it they stay three entries of
            // 1.
            reward.RewardValue = 1;
            const auto same = std::ranges::find(shown, reward.RewardType, &RewardNode::RewardType);
            if (merge && same != shown.end()) {
                ++same->RewardValue;
                continue;
            }
        }
        if (merge && reward.RewardType == RewardType::Credits) // its text names the amount
            reward.SetAsCreditsReward(static_cast<std::uint64_t>(reward.RewardValue));
        shown.push_back(reward);
    }
    for (const RewardNode& reward : shown)
        UIUtility::CreateObj(_gridPrefab, gridsParent)->Get<CommonRewardsTipsGridView>()->SetView(reward);
    // The layout needs all items in place, and the scroll position is set only once the content
    // has been arranged.
    engine::LayOut(*gridsParent);
    _scroll->SetNormalizedPosition({0, 0});
    _hasCredits = std::ranges::count(rewards, RewardType::Credits, &RewardNode::RewardType) > 0;
}

void CommonRewardsTipsUI::Hide() {
    Leave(/*isForGood=*/true);
    // Reading a flag also clears it, so hiding the window a second time doesn't repeat the effect
    // or the summary.
    if (std::exchange(_hasCredits, false))
        TovrelEventManager::instance().Raise(CollectingCoinsEffectEvent{-1});
    if (std::exchange(_hasCards, false))
        PopWindowManager::Instance()->TryPopCardSysSummary();
}
