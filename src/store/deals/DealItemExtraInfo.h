#pragma once
#include "engine/core/Component.h"

namespace engine {
class Text;
} // namespace engine

// What a deal costs and brings. A deal that is downloaded may bring a box of its own.
class DealItemExtraInfo : public engine::Component {
    COMPONENT(DealItemExtraInfo, engine::Component)
public:
    void SetExtraInfo(const std::string& productId);

private:
    engine::Ref<engine::Text> priceText, rewardText, discountText, vipText; // all optional
};
