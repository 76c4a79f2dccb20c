/*
 * Adds the worth and the price of the pass to a window that presents a reward, and lets the player
 * buy the pass from there. Both texts follow the current stage.
 */
#include "missions/pass/PassGainFreeRewardWindow.h"

#include "engine/view/Text.h"
#include "missions/rules/PassManager.h"
#include "store/rules/StoreManager.h"
#include "tables/IAPCatalogData.h"
#include "utility/StringUtility.h"

COMPONENT_TYPE(PassGainFreeRewardWindow, FIELD(passWinTotalCoinsText), FIELD(priceText), OPERATION(BuyPass))

void PassGainFreeRewardWindow::OnInit() {
    GainRewardWindow::OnInit();
    const PassManager& pass = PassManager::Instance();
    // Stage data and product are looked up separately, so one may be missing and the other still
    // be shown.
    if (const PassStageData* stage = pass.GetPassStageData(pass.CurrentPassStage()))
        passWinTotalCoinsText->text = "$" + stage->TotalPrice;
    if (const IAPCatalogData* product = pass.GetPassBuyIAPCateGoryData(pass.CurrentPassStage()))
        priceText->text = StringUtility::GetPriceTextByProductIap(product);
}

void PassGainFreeRewardWindow::BuyPass() {
    PassManager& pass = PassManager::Instance();
    if (pass.StartBuyPass(pass.CurrentPassStage()))
        Close();
}
