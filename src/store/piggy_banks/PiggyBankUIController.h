#pragma once
#include "store/piggy_banks/NewPiggyBankPurchaseView.h"
#include "ui/windows/PopUpWithExitButton.h"

// Sells the classic piggy bank.
class PiggyBankView : public NewPiggyBankPurchaseView {
    COMPONENT(PiggyBankView, NewPiggyBankPurchaseView)
protected:
    std::string GetProductId() const override;
    std::uint64_t GetCoins() const override;
    bool IsFull() const override;
};

// The window of the classic piggy bank. Nothing in the game leads to it; testers open it by its path,
// Map/PiggyBank/PiggyBankUI.
class PiggyBankUIController : public PopUpWithExitButton {
    COMPONENT(PiggyBankUIController, PopUpWithExitButton)
public:
    void Show() override;
    void Hide() override { Leave(/*isForGood=*/true); }

private:
    engine::Ref<PiggyBankView> _view;
    engine::Ref<engine::Text> AdTipText;    // tells that purchases end the ads
    engine::Ref<engine::Node> DoubleObject; // tells of a sale
};
