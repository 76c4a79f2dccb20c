#pragma once
#include "store/rules/ReviveActivityManager.h"
#include "ui/windows/PopUpControler.h"

namespace engine {
class Text;
} // namespace engine

struct RegisterWinAmountEvent;

// Offers to give back what the player has lost. Who closes it is asked once more.
class ReviveActivityView : public PopUpControler {
    COMPONENT(ReviveActivityView, PopUpControler)
public:
    static void Init(); // opens one whenever there is an offer

    void OnStart() override;
    void Show() override;
    void Hide() override { Leave(/*isForGood=*/true); }
    void OnBuyButtonDown();
    void OnCloseButtonDown();    // asks
    void OnContinueButtonDown(); // he has thought better of it

private:
    static void TryPopReviveWindow(const ReviveOffer& offer);
    void OnRoundEnd(const RegisterWinAmountEvent&);
    void OnPurchaseGranted(const IAPData& purchase);
    std::uint64_t Lost() const { return _offer.LastCredits - _offer.Credits; }

    engine::Ref<engine::Node> _confirmCloseWidget;
    engine::Ref<engine::Text> _curBalance, _lastBalance, _time, _lost, _lostWhenClosed, _price;
    ReviveOffer _offer;
};
