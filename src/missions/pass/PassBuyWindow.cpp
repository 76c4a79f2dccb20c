/*
 * Shows the worth and the price of the pass for the current stage and starts its purchase. The
 * texts are refreshed before the window is shown, so that it does not open with old prices.
 */
#include "missions/pass/PassBuyWindow.h"

#include "engine/core/Node.h"
#include "engine/view/Text.h"
#include "missions/pass/PassInfoItem.h"
#include "missions/rules/PassManager.h"
#include "ui/windows/PopWindowManager.h"

COMPONENT_TYPE(
    PassBuyWindow, FIELD(winPriceText), FIELD(passPriceText), FIELD(fakePassPriceText), OPERATION(BuyPass))

void PassBuyWindow::ShowSingle() {
    auto* window =
        PopWindowManager::Instance()->TryPopTipWindow("Map/Mission/PassBuyWindow")->Get<PassBuyWindow>();
    window->SetBackAction([window] { window->Close(); });
    window->ApplyAbove();
}

void PassBuyWindow::Show() {
    Refresh();
    PopUpWithExitButton::Show();
}

void PassBuyWindow::Refresh() {
    const PassManager& pass = PassManager::Instance();
    // Without data for the stage the text stays as it was.
    if (const PassStageData* data = pass.GetPassStageData(pass.CurrentPassStage()))
        winPriceText->text = "$" + data->TotalPrice;
    PassInfoItem::ShowPrices(*passPriceText, *fakePassPriceText);
}

void PassBuyWindow::BuyPass() {
    PassManager& pass = PassManager::Instance();
    // The window closes only when the purchase has started.
    if (pass.StartBuyPass(pass.CurrentPassStage()))
        Close();
}
