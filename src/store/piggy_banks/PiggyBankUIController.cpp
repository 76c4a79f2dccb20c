/*
 * Puts the classic piggy bank into a general purchase view: the view's overrides answer from
 * PiggyBankManager, and the window sets the texts and the sale sign around it before opening it.
 */
#include "store/piggy_banks/PiggyBankUIController.h"

#include "config/GroupConfig.h"
#include "engine/core/Node.h"
#include "engine/view/Text.h"
#include "store/StoreController.h"
#include "store/rules/PiggyBankManager.h"
#include "store/rules/StoreManager.h"
#include "ui/audio/AudioManager.h"

COMPONENT_TYPE(PiggyBankView)
COMPONENT_TYPE(PiggyBankUIController, FIELD(_view), FIELD(AdTipText), FIELD(DoubleObject))

std::string PiggyBankView::GetProductId() const {
    return PiggyBankManager::Instance().GetProductID();
}

std::uint64_t PiggyBankView::GetCoins() const {
    return PiggyBankManager::Instance().GetCurrentPiggyCredits();
}

bool PiggyBankView::IsFull() const {
    return PiggyBankManager::Instance().BankIsFull();
}

void PiggyBankUIController::Show() {
    PopUpWithExitButton::Show();
    StoreController::Instance().BeginVisit(StoreType::PiggyBank, StoreController::Here());
    AudioManager::PlaySound(AudioType::PiggyBankAppear);
    AdTipText->text = StoreManager::GetAdTip();
    // Read at each showing, so a sale that begins while the window is open appears the next time.
    DoubleObject->SetActive(PiggyBankManager::Instance().IsDoublePiggyBankSale());
    _view->Open(/*level, for its picture=*/1);
}
