#include "store/offers/OfferWindow.h"

#include "events/StoreEvents.h"
#include "framework/TovrelEventManager.h"
#include "store/deals/DealItemExtraInfo.h"
#include "store/rules/StoreManager.h"
#include "tables/IAPCatalogData.h"
#include "ui/audio/AudioManager.h"

COMPONENT_TYPE(OfferWindow, OPTIONAL(_product), OPERATION(Buy))

void OfferWindow::OnStart() {
    TovrelEventManager::instance().AddListener(this, &OfferWindow::OnBuySuccess);
    StoreManager::Instance().OnPurchaseDelayedEvent.Add(this, [this] {
        if (IsLive() && !StoreManager::IsForSale(_shown))
            Close();
    });
}

void OfferWindow::Show() {
    PopUpWithExitButton::Show();
    _shown = ProductId();
    if (_product)
        _product->SetExtraInfo(_shown);
    if (_shown.empty() || !StoreManager::IsForSale(_shown)) // sold while it waited for its turn
        Close();
}

// Its time may have begun, or it is over. The deals tell so, too.
void OfferWindow::Hide() {
    PopUpWithExitButton::Hide();
    TovrelEventManager::instance().Raise(DealDataChangeEvent());
}

void OfferWindow::Buy() {
    AudioManager::PlaySound(AudioType::Click);
    StoreManager::Instance().InitiatePurchase(_shown);
}

// A payment that comes late may also have moved the offer on to another product.
void OfferWindow::OnBuySuccess(const BuySuccessEvent& event) {
    if (IsLive() && (event.IAP->ID == _shown || ProductId() != _shown))
        Close();
}
