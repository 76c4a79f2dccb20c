#include "store/packages/BuyPanelController.h"

#include "assets/ActivityAssetManager.h"
#include "config/GroupConfig.h"
#include "config/LocalizationConfig.h"
#include "engine/core/Node.h"
#include "engine/view/Image.h"
#include "engine/view/Text.h"
#include "events/StoreEvents.h"
#include "framework/SimpleCountDown.h"
#include "framework/TovrelEventManager.h"
#include "store/packages/StoreExtraManager.h"
#include "store/packages/StoreItem.h"
#include "store/rules/DiscountManager.h"
#include "userdata/UserBasicData.h"

#include <cmath>

COMPONENT_TYPE(
    BuyPanelController,
    FIELD(StoreItems),
    FIELD(ADS),
    FIELD(VipNode),
    FIELD(AdsTipText),
    FIELD(ExtraBgParent),
    FIELD(ExtraPanelParent),
    FIELD(NormalMoreObject),
    FIELD(DiscountNode),
    FIELD(StoreBg),
    FIELD(DiscountAdditionText),
    FIELD(DiscountCountDown))

void BuyPanelController::OnStart() {
    AdsTipText->text = LocalizationConfig::Instance().GetValue("payAD_content");
    TovrelEventManager::instance().AddListener(this, &BuyPanelController::OnBuySuccess);
    DiscountManager::Instance().UseDiscountSuccess.Add(this, &BuyPanelController::OnDiscountUsed);
    DiscountManager::Instance().BookToUsedDiscountOverdue.Add(this, &BuyPanelController::ShowNewView);
}

void BuyPanelController::OnDisable() {
    DiscountManager::Instance().ExitBigStore();
}

void BuyPanelController::OnDestroy() {
    StoreExtraManager::TakeBack(ExtraBgParent);
    StoreExtraManager::TakeBack(ExtraPanelParent);
}

void BuyPanelController::ShowNewView() {
    StoreExtraManager& extras = StoreExtraManager::Instance();
    StoreExtraManager::Show({extras.GetStoreBackGroundInTurns()}, ExtraBgParent);
    StoreExtraManager::Show({extras.GetStoreExtraPanel()}, ExtraPanelParent);
    UpdateView();
}

void BuyPanelController::UpdateView() {
    ShowDiscount();
    const bool hasPaid = UserBasicData::Instance().TotalPayAmount > 0;
    ADS->SetActive(!hasPaid);
    VipNode->SetActive(hasPaid);
    const std::vector<int>& products = GroupConfig::Instance().GetProductIDArray(StoreType::Buy);
    for (const auto& item : StoreItems)
        item->InitStoreItem(products);
}

void BuyPanelController::ShowDiscount() {
    const Discount* discount = DiscountManager::Instance().GetBookToUseDiscount();
    NormalMoreObject->SetActive(!discount);
    DiscountNode->SetActive(discount);
    if (!discount)
        return;
    const bool hasPicture = !discount->BundleName.empty() &&
        ActivityAssetManager::Instance().LoadActivityAssetBundle(discount->BundleName);
    StoreBg->GetNode().SetActive(hasPicture);
    if (hasPicture)
        StoreBg->sprite = "Images/UI/Store/Discount/" + discount->AssetsName;
    DiscountAdditionText->text =
        "+" + std::to_string(std::lround((discount->Factor - 1) * 100)) + "% with your next purchase";
    DiscountCountDown->Init(discount->EndTime);
}
