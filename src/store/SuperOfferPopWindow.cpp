/*
 * Closes right after the base class's Buy, and asks SuperOfferManager for the product each time.
 */
#include "store/SuperOfferPopWindow.h"

#include "store/rules/SuperOfferManager.h"

COMPONENT_TYPE(SuperOfferPopWindow)

void SuperOfferPopWindow::Buy() {
    OfferWindow::Buy();
    Close();
}

std::string SuperOfferPopWindow::ProductId() const {
    return SuperOfferManager::GetProductID();
}
