#pragma once
#include "engine/core/Component.h"
#include "framework/Callback.h"

namespace engine {
class Button;
class Text;
} // namespace engine

class CollectCardView;
struct CollectCardData;

// One card, large. A touch turns it over; of one that the player lacks it tells where to get it.
class CollectCardDetialView : public engine::Component {
    COMPONENT(CollectCardDetialView, engine::Component)
public:
    void Show(const CollectCardData& card, Callback<> spin, Callback<> buy);
    void Hide();

    void OnCollectedTipClick();
    void OnUncollectTipClick();
    void OnGotoSpinClick() { _spin(); }
    void OnGotoBuyClick() { _buy(); }
    void OnLeftButtonClick() { ShowNeighbour(-1); }
    void OnRightButtonClick() { ShowNeighbour(1); }

private:
    void ShowCard(const CollectCardData& card);
    void ShowNeighbour(int offset);
    void DownloadPicture();
    engine::Step MoveGetPanel(bool comes);

    engine::Ref<engine::Node> cardPanel, getPanel;
    engine::Ref<CollectCardView> card;
    engine::Ref<engine::Text> descText;
    engine::Ref<engine::Node> collected, notCollected;
    engine::Ref<engine::Node> leftButton, rightButton;
    engine::Ref<engine::Button> buyButton;

    const CollectCardData* _data = nullptr;
    Callback<> _spin, _buy;
    bool _tip = false; // the description, or where to get it
};
