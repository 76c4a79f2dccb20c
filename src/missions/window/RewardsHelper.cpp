#include "missions/window/RewardsHelper.h"

#include "engine/core/Node.h"
#include "engine/view/Image.h"
#include "engine/view/Text.h"
#include "framework/UIUtility.h"
#include "progress/rules/RewardNode.h"

COMPONENT_TYPE(RewardItem, FIELD(icon), FIELD(text), OPTIONAL(priceText))

namespace {

struct Unit {
    RewardType type;
    const char *before, *after;
};
constexpr Unit kUnits[] = {
    {RewardType::ExpBoostBuff, "", "hrs"},
    {RewardType::WheelBonus, "x", ""},
    {RewardType::VipExp, "", "points"},
    {RewardType::ClubPoints, "X ", ""},
    {RewardType::ClubExperienceCard, "", " Days"},
};

} // namespace

void RewardItem::ResetData(const RewardNode& reward) {
    icon->sprite = "Images/Reward/" + std::string(engine::NameOf(reward.RewardType));
    text->text = StringUtility::FormatNumberStringWithComma(static_cast<std::uint64_t>(reward.RewardValue));
    const auto unit = std::ranges::find(kUnits, reward.RewardType, &Unit::type);
    if (unit != std::end(kUnits))
        text->text = unit->before + text->text + unit->after;
    if (priceText && reward.RewardType == RewardType::Credits && !reward.ShowedPrice.empty())
        priceText->text = "WORTH $" + reward.ShowedPrice;
}

void RewardsHelper::CreateRewardItem(const RewardNode& reward, engine::Node& parent) {
    UIUtility::CreateObj("Map/Mission/RewardItem", &parent)->Get<RewardItem>()->ResetData(reward);
}
