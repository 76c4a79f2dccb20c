#pragma once
#include "activities/props/rules/PropsActivity.h"
#include "engine/core/Component.h"

namespace engine {
class Text;
} // namespace engine

// One of the props for sale, with the credits and dice that come along. It is cheaper the first time, and on
// the last day it brings twice the dice.
class PropsPropStoreItem : public engine::Component {
    COMPONENT(PropsPropStoreItem, engine::Component)
public:
    void UpdateView(const PropsActivity& activity); // hidden if nothing is for sale
    void StartPurchase();

private:
    PropType type = PropType::Booster;
    std::string _productId;
    engine::Ref<engine::Text> creditText, propRewardText; // minutes, or a number
    engine::Ref<engine::Text> priceText, firstOldPriceText, firstPriceText;
    engine::Ref<engine::Text> diceNumText, lastDayDiceNumText, lastDayOldDiceNumText;
    engine::Ref<engine::Node> normalBuyGob, firstTimeBuyGob;
    engine::Ref<engine::Node> normalDiceNumGob, lastDayDiceNumGob, lastDayTagGob;
    engine::Ref<engine::Node> glowWithTag, glowWithoutTag; // the first is for what ends soon
};
