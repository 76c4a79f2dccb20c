#pragma once
#include "store/offers/OfferWindow.h"

// The super offer. Whoever begins to buy it has seen enough of it.
class SuperOfferPopWindow : public OfferWindow {
    COMPONENT(SuperOfferPopWindow, OfferWindow)
public:
    void Buy() override;

private:
    std::string ProductId() const override;
};
