#pragma once
#include "ui/windows/PopUpControler.h"

namespace engine {
class Text;
} // namespace engine

class NumberTickHandler;
class PrizeWheel;
struct OnStorePurchaseSucceed;

// The wheel of luck, whose spins are sold. It shows prizes that are already paid out, and so may close at any
// moment.
class PayRotaryTableUiControler : public PopUpControler {
    COMPONENT(PayRotaryTableUiControler, PopUpControler)
public:
    void Open() override;
    void OnStart() override;
    void Hide() override;

    void OnSpinButtonClick();
    void GoBack();          // the cross and the back key
    void PopConfirmPanel(); // "really leave?"
    void OnStayButtonClick();
    void OnExitButtonClick();

private:
    void CheckPurchaseInfo(const OnStorePurchaseSucceed& purchase);
    engine::Step Roll(int cell, std::uint64_t credits);

    engine::Ref<PrizeWheel> PRtControler;
    engine::Ref<engine::Node> _offer, _confirmPanel, _spinStartButton, _result; // one is seen at a time
    engine::Ref<engine::Node> TableExitButton, CollectButton;
    std::vector<engine::Ref<engine::Node>> _levelStars; // as many as the wheel's level
    engine::Ref<engine::Text> _maxText, _priceText, _confirmPanelRewardText, _confirmPanelPriceText,
        AdTipText;
    engine::Ref<NumberTickHandler> CoinNumText;

    bool _buySuccess = false;
    bool _isLeaving = false; // after an ad, if there is one
};
