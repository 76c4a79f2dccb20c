#include "store/packages/StoreExtraRewardNode.h"

#include "engine/view/Image.h"
#include "engine/view/Text.h"
#include "progress/rules/RewardNode.h"

COMPONENT_TYPE(StoreExtraRewardNode, OPTIONAL(RewardImage), OPTIONAL(RewardCountText))

void StoreExtraRewardNode::SetRewardNode(const RewardNode& reward) {
    if (RewardImage)
        RewardImage->sprite = "Images/Reward/" + std::string(engine::NameOf(reward.RewardType));
    if (RewardCountText)
        RewardCountText->text = StringUtility::FormatNumberStringWithComma(reward.RewardValue);
}
