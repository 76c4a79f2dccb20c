#include "store/piggy_banks/NewPiggyBankWindow.h"

#include "config/GroupConfig.h"
#include "engine/core/Node.h"
#include "store/StoreController.h"
#include "store/piggy_banks/NewPiggyBankPurchaseView.h"
#include "store/piggy_banks/PiggyBanksBar.h"
#include "ui/audio/AudioManager.h"
#include "ui/windows/UIManager.h"

COMPONENT_TYPE(
    NewPiggyBankWindow, FIELD(_piggyBanksBar), FIELD(_piggyBankPurchaseView), OPERATION(BackToPiggyBanksBar))

void NewPiggyBankUIController::TryShowNewPiggyBankWindow(bool forceToOpen) {
    engine::Node* node = UIManager::Instance().LoadPopupAtPath("Map/PiggyBank/NewPiggyBankWindow");
    NewPiggyBankWindow* window = node ? node->Get<NewPiggyBankWindow>() : nullptr;
    if (!window)
        return;
    if (forceToOpen)
        window->OpenNow();
    else
        window->Open();
}

void NewPiggyBankWindow::Show() {
    PopUpWithExitButton::Show();
    StoreController::Instance().BeginVisit(StoreType::PiggyBank, StoreController::Here());
    if (!StoreController::Instance().IsAtLeastOneTipShow()) // else the thanks for a purchase lie above
        AudioManager::PlaySound(AudioType::PiggyBankAppear);
    BackToPiggyBanksBar();
}

void NewPiggyBankWindow::EnterPurchaseView(int level) {
    _piggyBanksBar->GetNode().SetActive(false);
    _piggyBankPurchaseView->Open(level);
}

void NewPiggyBankWindow::BackToPiggyBanksBar() {
    _piggyBankPurchaseView->GetNode().SetActive(false);
    _piggyBanksBar->GetNode().SetActive(true);
}
