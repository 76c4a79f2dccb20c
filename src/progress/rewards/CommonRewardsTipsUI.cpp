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

COMPONENT_TYPE(CommonRewardsTipsGridView, FIELD(iconImage), FIELD(descText), FIELD(valueText))
COMPONENT_TYPE(CommonRewardsTipsUI, FIELD(_gridPrefab), FIELD(gridsParent), FIELD(_scroll), FIELD(titleText))

namespace {

std::vector<RewardNode> Merged(const std::vector<RewardNode>& rewards) {
    std::vector<RewardNode> merged;
    for (const RewardNode& reward : rewards) {
        const auto found = std::ranges::find(merged, reward.RewardType, &RewardNode::RewardType);
        if (found == merged.end())
            merged.push_back(reward);
        else
            found->RewardValue += reward.RewardValue;
    }
    for (RewardNode& reward : merged) {
        if (reward.RewardType == RewardType::Credits) // its text names the amount
            reward.SetAsCreditsReward(static_cast<std::uint64_t>(reward.RewardValue));
    }
    return merged;
}

} // namespace

void CommonRewardsTipsGridView::SetView(const RewardNode& reward) {
    iconImage->sprite = "Images/Reward/" + std::string(engine::NameOf(reward.RewardType));
    descText->text = reward.RewardDesc;
    valueText->text = StringUtility::FormatNumberStringWithComma(reward.RewardValue);
}

void CommonRewardsTipsUI::SetViews(
    const std::vector<RewardNode>& rewards, const std::string& title, bool merge) {
    titleText->text = title;
    for (const RewardNode& reward : merge ? Merged(rewards) : rewards)
        UIUtility::CreateObj(_gridPrefab, gridsParent)->Get<CommonRewardsTipsGridView>()->SetView(reward);
    engine::LayOut(*gridsParent);
    _scroll->SetNormalizedPosition({0, 0});
    _hasCredits = std::ranges::count(rewards, RewardType::Credits, &RewardNode::RewardType) > 0;
}

void CommonRewardsTipsUI::Hide() {
    Leave(/*isForGood=*/true);
    if (std::exchange(_hasCredits, false))
        TovrelEventManager::instance().Raise(CollectingCoinsEffectEvent{-1});
}
