#pragma once
#include "ui/windows/PopUpWithExitButton.h"

class NewPiggyBankPurchaseView;
class PiggyBanksBar;

namespace NewPiggyBankUIController {

// At once if it is forced, which closes the open window; or it waits for its turn.
void TryShowNewPiggyBankWindow(bool forceToOpen);

} // namespace NewPiggyBankUIController

// All piggy banks side by side, or the one that the player wants to buy.
class NewPiggyBankWindow : public PopUpWithExitButton {
    COMPONENT(NewPiggyBankWindow, PopUpWithExitButton)
public:
    void Show() override;
    void Hide() override { Leave(/*isForGood=*/true); }

    void EnterPurchaseView(int level);
    void BackToPiggyBanksBar();

private:
    engine::Ref<PiggyBanksBar> _piggyBanksBar;
    engine::Ref<NewPiggyBankPurchaseView> _piggyBankPurchaseView;
};
