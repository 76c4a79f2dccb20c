#pragma once
#include "ui/windows/PopUpWithExitButton.h"

class DealItemExtraInfo;
struct BuySuccessEvent;

// A window that sells one product, and is over once it is bought.
class OfferWindow : public PopUpWithExitButton {
    COMPONENT(OfferWindow, PopUpWithExitButton)
public:
    void OnStart() override;
    void Show() override;
    void Hide() override;
    virtual void Buy();

protected:
    virtual std::string ProductId() const { return ""; } // on sale now; empty if none is

    std::string _shown; // the product whose price the player sees

private:
    void OnBuySuccess(const BuySuccessEvent& event);

    engine::Ref<DealItemExtraInfo> _product; // windows that lay it out themselves have none
};
