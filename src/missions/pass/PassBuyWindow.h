#pragma once
#include "ui/windows/PopUpWithExitButton.h"

namespace engine {
class Text;
} // namespace engine

// Offers the pass of the season.
class PassBuyWindow : public PopUpWithExitButton {
    COMPONENT(PassBuyWindow, PopUpWithExitButton)
public:
    static void ShowSingle(); // at once, above the window that leads to it

    void Show() override;
    void Hide() override { Leave(/*isForGood=*/true); }

    void BuyPass();

private:
    void Refresh();

    engine::Ref<engine::Text> winPriceText; // what all its rewards are worth
    engine::Ref<engine::Text> passPriceText, fakePassPriceText;
};
