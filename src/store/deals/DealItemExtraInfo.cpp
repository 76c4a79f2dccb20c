/*
 * Writes a catalogue product's price, credits, discount and VIP points into a deal's labels. Each
 * label is optional, so a template may leave some out: the texts are all made first, then written
 * where a label exists.
 */
#include "store/deals/DealItemExtraInfo.h"

#include "config/IAPCatalogConfig.h"
#include "engine/view/Text.h"
#include "store/rules/StoreManager.h"
#include "utility/StringUtility.h"

COMPONENT_TYPE(
    DealItemExtraInfo, OPTIONAL(priceText), OPTIONAL(rewardText), OPTIONAL(discountText), OPTIONAL(vipText))

void DealItemExtraInfo::SetExtraInfo(const std::string& productId) {
    const IAPCatalogConfig& catalogue = IAPCatalogConfig::Instance();
    const IAPCatalogData* product = catalogue.FindIAPItemByID(productId);
    // Set in both cases, so that a node hidden for an unknown product shows again once it gets a
    // known one.
    GetNode().SetActive(product);
    if (!product)
        return;
    const auto withCommas = [](auto number) {
        return StringUtility::FormatNumberStringWithComma(static_cast<std::uint64_t>(number));
    };
    const std::pair<engine::Text*, std::string> texts[] = {
        {priceText, StringUtility::GetPriceTextByProductIap(product)},
        {rewardText, withCommas(catalogue.GetCreditsWithoutPromotion(*product))},
        {discountText, withCommas(IAPCatalogConfig::GetDisCountItem(*product, 1)) + "%"},
        {vipText, "VIP+ " + withCommas(IAPCatalogConfig::GetVIPPoint(*product))}};
    for (const auto& [label, text] : texts) {
        if (label)
            label->text = text;
    }
}
