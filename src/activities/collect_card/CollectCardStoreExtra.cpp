#include "activities/collect_card/CollectCardStoreExtra.h"

#include "activities/collect_card/rules/CollectCardActivity.h"
#include "engine/core/Node.h"
#include "engine/view/Text.h"

COMPONENT_TYPE(CollectCardStoreExtra, FIELD(GiftCardNumber), FIELD(SecurityStarNumber), FIELD(Stars))

void CollectCardStoreExtra::InitItemView(const StoreGiftCardShowInfo& info) {
    GiftCardNumber->text = std::to_string(info.GiftCardsNumber);
    SecurityStarNumber->text = "Min " + std::to_string(info.SecurityStartCardNumber) + " of";
    for (std::size_t i = 0; i < Stars.size(); ++i)
        Stars[i]->SetActive(static_cast<int>(i) < info.SecurityStartLevel);
}
