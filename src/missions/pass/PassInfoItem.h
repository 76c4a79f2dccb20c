#pragma once
#include "engine/core/Component.h"

namespace engine {
class Text;
} // namespace engine

// What is for sale in the season: the pass, and then its levels until all are reached.
class PassInfoItem : public engine::Component {
    COMPONENT(PassInfoItem, engine::Component)
public:
    // Whoever has not paid lately gets the pass for less than others of his level, and sees both prices.
    static void ShowPrices(engine::Text& passPrice, engine::Text& fakePassPrice);

    void Refresh();
    void BuyPassOnClick();
    void BuyPassLevelOnClick();

private:
    engine::Ref<engine::Text> passPriceText, fakePassPriceText;
    engine::Ref<engine::Node> buyButton, buyLevelButton;
    engine::Ref<engine::Node> lockContent; // until the pass is bought
};
