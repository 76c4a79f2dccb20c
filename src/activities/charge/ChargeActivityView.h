#pragma once
#include "ui/windows/PopUpWithExitButton.h"

#include <vector>

namespace engine {
class Button;
class Text;
} // namespace engine

class ChargeActivity;
class MultiTextCountdown;
struct ActivityStateChangeEvent;

// One pack of the chain. Only the next one can be taken.
class ChargeActivityCellView : public engine::Component {
    COMPONENT(ChargeActivityCellView, engine::Component)
public:
    void UpdateView(const ChargeActivity& activity, int buyIndex, int myIndex);
    void OnBuyButtonClick();

private:
    void TurnGray(bool isGray);

    engine::Ref<engine::Node> GrayRoot, Lock, Taken, EffectGob; // the last one for the next pack
    engine::Ref<engine::Text> BuyGetCoin, _priceText;
    engine::Ref<engine::Button> _buyButton;
    int _index = 0;
};

// The window with the packs. It closes with the event, even while it waits for its turn, or once all are
// taken.
class ChargeActivityView : public PopUpWithExitButton {
    COMPONENT(ChargeActivityView, PopUpWithExitButton)
public:
    void Open() override;
    void Show() override;
    void Hide() override { Leave(/*isForGood=*/true); }

private:
    void UpdateView();
    void ActiveCell();
    void OnActivityStateChange(const ActivityStateChangeEvent& event);

    std::vector<engine::Ref<ChargeActivityCellView>> m_ChargeActivityCells; // in the order of the chain
    engine::Ref<MultiTextCountdown> CountDownTime;
};
