/*
 * Shows the price of the pass for the current stage, if there is a product for it, and starts the
 * purchase at a touch. The window closes only when the purchase has started.
 */
#include "missions/pass/PassSaleTipWindow.h"

#include "engine/view/Text.h"
#include "missions/rules/PassManager.h"
#include "store/rules/StoreManager.h"
#include "tables/IAPCatalogData.h"
#include "utility/StringUtility.h"

COMPONENT_TYPE(PassSaleTipWindow, FIELD(priceText), OPERATION(BuyPass))

void PassSaleTipWindow::OnInit() {
    const PassManager& pass = PassManager::Instance();
    if (const IAPCatalogData* product = pass.GetPassBuyIAPCateGoryData(pass.CurrentPassStage()))
        priceText->text = StringUtility::GetPriceTextByProductIap(product);
}

void PassSaleTipWindow::BuyPass() {
    PassManager& pass = PassManager::Instance();
    if (pass.StartBuyPass(pass.CurrentPassStage()))
        Close();
}
