#include "missions/pass/PassBuyWindow.h"

#include "engine/core/Node.h"
#include "engine/view/Text.h"
#include "missions/rules/PassManager.h"
#include "store/rules/StoreManager.h"
#include "tables/IAPCatalogData.h"
#include "ui/windows/PopWindowManager.h"

COMPONENT_TYPE(
    PassBuyWindow, FIELD(winPriceText), FIELD(passPriceText), FIELD(fakePassPriceText), OPERATION(BuyPass))

void PassBuyWindow::ShowSingle() {
    PopWindowManager::Instance()->TryPopTipWindow("Map/Mission/PassBuyWindow")->Get<PassBuyWindow>()->Show();
}

void PassBuyWindow::Close() {
    if (WindowManager::Instance().IsOpeningOrWaiting(_info))
        PopUpWithExitButton::Close();
    else
        Hide();
}

void PassBuyWindow::Show() {
    Refresh();
    PopUpWithExitButton::Show();
}

// Whoever has paid lately gets greater rewards, and sees the price that they have for others.
void PassBuyWindow::Refresh() {
    const PassManager& pass = PassManager::Instance();
    const int stage = pass.CurrentPassStage(), fakeStage = pass.FakePassStage();
    const IAPCatalogData* product = pass.GetPassBuyIAPCateGoryData(stage);
    const IAPCatalogData* fakeProduct = pass.GetPassBuyIAPCateGoryData(fakeStage);
    if (const PassStageData* data = pass.GetPassStageData(stage))
        winPriceText->text = "$" + data->TotalPrice;
    const bool isCheaper = stage != fakeStage && fakeProduct;
    fakePassPriceText->GetNode().SetActive(isCheaper);
    if (isCheaper)
        fakePassPriceText->text = "WAS " + StringUtility::GetPriceTextByProductIap(fakeProduct);
    if (product)
        passPriceText->text = (isCheaper ? "NOW " : "") + StringUtility::GetPriceTextByProductIap(product);
}

void PassBuyWindow::BuyPass() {
    PassManager& pass = PassManager::Instance();
    if (pass.StartBuyPass(pass.CurrentPassStage()))
        Close();
}
