#pragma once
#include "engine/core/Component.h"

// Leads to the package of the player's VIP level, for as long as it is for sale.
class SpecialOfferIcon : public engine::Component {
    COMPONENT(SpecialOfferIcon, engine::Component)
public:
    void OnFrame() override;
    void OnClick();
};
