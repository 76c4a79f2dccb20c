#include "store/BuyPanelController.h"

#include "config/GroupConfig.h"
#include "config/LocalizationConfig.h"
#include "engine/core/Node.h"
#include "engine/view/Text.h"
#include "events/StoreEvents.h"
#include "framework/TovrelEventManager.h"
#include "store/StoreItem.h"
#include "userdata/UserBasicData.h"

COMPONENT_TYPE(BuyPanelController, FIELD(StoreItems), FIELD(ADS), FIELD(VipNode), FIELD(AdsTipText))

void BuyPanelController::OnStart() {
    AdsTipText->text = LocalizationConfig::Instance().GetValue("payAD_content");
    TovrelEventManager::instance().AddListener(this, &BuyPanelController::OnBuySuccess);
}

void BuyPanelController::UpdateView() {
    const bool hasPaid = UserBasicData::Instance().TotalPayAmount > 0;
    ADS->SetActive(!hasPaid);
    VipNode->SetActive(hasPaid);
    const std::vector<int>& products = GroupConfig::Instance().GetProductIDArray(StoreType::Buy);
    for (const auto& item : StoreItems)
        item->InitStoreItem(products);
}
