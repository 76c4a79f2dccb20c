#include "store/OfferWindow.h"

#include "events/StoreEvents.h"
#include "framework/TovrelEventManager.h"
#include "shell/audio/AudioManager.h"
#include "store/DealItemExtraInfo.h"
#include "store/rules/StoreManager.h"
#include "tables/IAPCatalogData.h"

COMPONENT_TYPE(OfferWindow, FIELD(_product), OPERATION(Buy))

void OfferWindow::OnStart() {
    TovrelEventManager::instance().AddListener(this, &OfferWindow::OnBuySuccess);
}

void OfferWindow::Show() {
    PopUpWithExitButton::Show();
    _shown = ProductId();
    _product->SetExtraInfo(_shown);
}

void OfferWindow::Buy() {
    AudioManager::PlaySound(AudioType::Click);
    StoreManager::Instance().InitiatePurchase(_shown);
}

void OfferWindow::OnBuySuccess(const BuySuccessEvent& event) {
    if (IsLive() && event.IAP->ID == _shown)
        Close();
}
