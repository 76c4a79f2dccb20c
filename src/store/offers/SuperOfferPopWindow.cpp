/*
 * Sells the super offer through the base window, closes as soon as the purchase is started, and
 * names no product once it is bought.
 */
#include "store/offers/SuperOfferPopWindow.h"

#include "store/rules/SuperOfferManager.h"
#include "userdata/UserBasicData.h"

COMPONENT_TYPE(SuperOfferPopWindow)

void SuperOfferPopWindow::Buy() {
    OfferWindow::Buy();
    Close();
}

std::string SuperOfferPopWindow::ProductId() const {
    return UserBasicData::Instance().HasBoughtSuperOffer ? "" : SuperOfferManager::GetProductID();
}
