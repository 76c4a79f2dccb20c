/*
 * Shows a reward as an icon and a text. LookOf first reduces the reward to a look, and both the
 * picture and the entry in kTexts are chosen by that look. CreateRewardItem makes an item only for
 * looks with a text, while ResetData fills an item that exists already and doesn't check this.
 */
#include "missions/window/RewardsHelper.h"

#include "cards/rules/CardSysConfig.h"
#include "engine/core/Node.h"
#include "engine/view/Image.h"
#include "engine/view/Text.h"
#include "framework/UIUtility.h"
#include "progress/rules/RewardNode.h"

COMPONENT_TYPE(RewardItem, FIELD(icon), FIELD(text), OPTIONAL(priceText))

namespace {

// All that players see. @ stands for the number. After a 1 the last letter goes: 1 Day.
constexpr struct {
    RewardType look;
    std::string_view text;
} kTexts[] = {
    {RewardType::Credits, "@"},
    {RewardType::ExpBoostBuff, "@ hrs"},
    {RewardType::WheelBonus, "x@"},
    {RewardType::VipExp, "@ points"},
    {RewardType::ClubPoints, "X @"},
    {RewardType::ClubExperienceCard, "@ Days"},
    {RewardType::CollectCardNormalWild, "Amazing Wild Card"},
    {RewardType::CollectCardFranticWild, "Frantic Wild Card"},
    {RewardType::CollectCardSuperWild, "Universal Wild Card"},
    {RewardType::CollectCardPackage, "AMAZING CARD PACKAGE"},
    {RewardType::CollectCardPackageGolden, "FRANTIC CARD PACKAGE"},
};

// Card packages look like what is in them, whichever way they come.
RewardType LookOf(const RewardNode& reward) {
    using enum RewardType;
    // For the three types below, RewardValue is the id of a card package and no amount. Their
    // texts have no @, so the id isn't shown.
    const RewardType type = reward.RewardType;
    if (type != CollectCard && type != CollectCardPackage && type != CollectCardPackageGolden)
        return type;
    const auto* package =
        CardSysConfig::Instance().GetCardPackageInfoById(static_cast<int>(reward.RewardValue));
    // An id without a package gets the ordinary look.
    return package && package->IsGolden() ? CollectCardPackageGolden : CollectCardPackage;
}

std::string_view FindText(RewardType look) { // empty: nobody sees it
    for (const auto& [each, text] : kTexts) {
        if (each == look)
            return text;
    }
    return {};
}

} // namespace

void RewardItem::ResetData(const RewardNode& reward) {
    const RewardType look = LookOf(reward);
    // The sprite path is built from the look's name, so renaming a RewardType value also changes
    // which picture is asked for.
    icon->sprite = "Images/Reward/" + std::string(engine::NameOf(look));
    text->text = FindText(look);
    if (const std::size_t place = text->text.find('@'); place != std::string::npos)
        text->text.replace(
            place,
            1,
            StringUtility::FormatNumberStringWithComma(static_cast<std::uint64_t>(reward.RewardValue)));
    // "1 Days" becomes "1 Day" and "1 hrs" becomes "1 hr". The space in the test keeps "10 Days"
    // and "1,000 points" whole.
    if (text->text.starts_with("1 "))
        text->text.pop_back();
    // priceText is optional in the component, so it has to be tested before use.
    if (priceText && look == RewardType::Credits && !reward.ShowedPrice.empty())
        priceText->text = "WORTH $" + reward.ShowedPrice;
}

void RewardsHelper::CreateRewardItem(const RewardNode& reward, engine::Node& parent) {
    if (!FindText(LookOf(reward)).empty())
        UIUtility::CreateObj("Map/Mission/RewardItem", &parent)->Get<RewardItem>()->ResetData(reward);
}
