/*
 * Fills a reward's view with its picture and amount; the sprite's path ends in the name of the
 * enum value, so the two must be renamed together.
 */
#include "store/StoreExtraRewardNode.h"

#include "engine/view/Image.h"
#include "engine/view/Text.h"
#include "lobby/rules/RewardNode.h"

COMPONENT_TYPE(StoreExtraRewardNode, FIELD(RewardImage), FIELD(RewardCountText))

void StoreExtraRewardNode::SetRewardNode(const RewardNode& reward) {
    RewardImage->sprite = "Images/Reward/" + std::string(engine::NameOf(reward.RewardType));
    RewardCountText->text = StringUtility::FormatNumberStringWithComma(reward.RewardValue);
}
