#include "activities/props/PropsPropStoreItem.h"

#include "engine/core/Node.h"
#include "engine/view/Text.h"
#include "store/rules/StoreManager.h"
#include "tables/IAPCatalogData.h"
#include "utility/StringUtility.h"

COMPONENT_TYPE(
    PropsPropStoreItem,
    FIELD(type),
    FIELD(creditText),
    FIELD(propRewardText),
    FIELD(priceText),
    FIELD(firstOldPriceText),
    FIELD(firstPriceText),
    FIELD(diceNumText),
    FIELD(lastDayDiceNumText),
    FIELD(lastDayOldDiceNumText),
    FIELD(normalBuyGob),
    FIELD(firstTimeBuyGob),
    FIELD(normalDiceNumGob),
    FIELD(lastDayDiceNumGob),
    FIELD(lastDayTagGob),
    FIELD(glowWithTag),
    FIELD(glowWithoutTag),
    OPERATION(StartPurchase))

void PropsPropStoreItem::UpdateView(const PropsActivity& activity) {
    const std::optional<PropStoreItemData> offer = activity.GetCurrentPropData(type);
    GetNode().SetActive(offer && offer->iap);
    if (!GetNode().IsActiveSelf())
        return;
    _productId = offer->iap->ID;
    creditText->text = StringUtility::FormatNumberStringWithComma(offer->credits);
    propRewardText->text =
        std::to_string(type == PropType::SuperDice ? offer->propReward : offer->propReward / 60);

    normalBuyGob->SetActive(offer->hasPurchased);
    firstTimeBuyGob->SetActive(!offer->hasPurchased);
    priceText->text = firstPriceText->text = offer->priceStr;
    firstOldPriceText->text = offer->oldPriceStr;

    const bool isLastDay = activity.IsLastDay();
    normalDiceNumGob->SetActive(!isLastDay);
    lastDayDiceNumGob->SetActive(isLastDay);
    lastDayTagGob->SetActive(isLastDay);
    diceNumText->text = lastDayDiceNumText->text = std::to_string(offer->dices);
    lastDayOldDiceNumText->text = std::to_string(offer->dices / 2);

    const bool endsSoon = !offer->hasPurchased || isLastDay;
    glowWithTag->SetActive(endsSoon);
    glowWithoutTag->SetActive(!endsSoon);
}

void PropsPropStoreItem::StartPurchase() {
    StoreManager::Instance().InitiatePurchase(_productId);
}
