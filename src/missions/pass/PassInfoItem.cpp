/*
 * Shows what can be bought for the season and opens the window for it. Refresh chooses between the
 * pass and its levels by whether the player has the pass. ShowPrices is static and works on texts
 * handed to it, so that PassBuyWindow shows the same prices.
 */
#include "missions/pass/PassInfoItem.h"

#include "engine/core/Node.h"
#include "engine/view/Text.h"
#include "missions/pass/PassBuyWindow.h"
#include "missions/rules/PassManager.h"
#include "store/rules/StoreManager.h"
#include "tables/IAPCatalogData.h"
#include "ui/windows/PopWindowManager.h"
#include "ui/windows/SimpleTipView.h"
#include "utility/StringUtility.h"

COMPONENT_TYPE(
    PassInfoItem,
    FIELD(passPriceText),
    FIELD(fakePassPriceText),
    FIELD(buyButton),
    FIELD(buyLevelButton),
    FIELD(lockContent),
    OPERATION(BuyPassOnClick),
    OPERATION(BuyPassLevelOnClick))

void PassInfoItem::ShowPrices(engine::Text& passPrice, engine::Text& fakePassPrice) {
    const PassManager& pass = PassManager::Instance();
    const int stage = pass.CurrentPassStage(), fakeStage = pass.FakePassStage();
    const IAPCatalogData* product = pass.GetPassBuyIAPCateGoryData(stage);
    const IAPCatalogData* fakeProduct = pass.GetPassBuyIAPCateGoryData(fakeStage);
    // Two different stages count as a reduction; the prices themselves are not compared. Without a
    // product for the other stage there is nothing to set beside the price, so it stands alone,
    // without NOW.
    const bool isCheaper = stage != fakeStage && fakeProduct;
    fakePassPrice.GetNode().SetActive(isCheaper);
    if (isCheaper)
        fakePassPrice.text = "WAS " + StringUtility::GetPriceTextByProductIap(fakeProduct);
    // Without a product the text keeps what it had.
    if (product)
        passPrice.text = (isCheaper ? "NOW " : "") + StringUtility::GetPriceTextByProductIap(product);
}

void PassInfoItem::Refresh() {
    const PassManager& pass = PassManager::Instance();
    buyButton->SetActive(!pass.HasPass());
    lockContent->SetActive(!pass.HasPass());
    // Both buttons are hidden once the player has the pass and has reached the extra reward.
    buyLevelButton->SetActive(pass.HasPass() && !pass.IsReachExtraReward());
    ShowPrices(*passPriceText, *fakePassPriceText);
}

void PassInfoItem::BuyPassOnClick() {
    PassBuyWindow::ShowSingle();
}

void PassInfoItem::BuyPassLevelOnClick() {
    PopWindowManager::Instance()->PopTip<SimpleTipView>("Map/Mission/PassBuyLevelWindow");
}
