#pragma once
#include "engine/core/Component.h"

#include <string>

namespace engine {
class Image;
class Text;
} // namespace engine

// What a purchase has brought beside its credits.
struct PurchaseExtra {
    std::string icon, text; // "Images/Icons/vip", "+20 VIP points"
    int priority = 0;       // the highest comes first
};

// Tells that in the tip that thanks for the purchase.
class StoreTipsExtraGrid : public engine::Component {
    COMPONENT(StoreTipsExtraGrid, engine::Component)
public:
    void SetGrid(const PurchaseExtra& extra);

private:
    engine::Ref<engine::Image> iconImage;
    engine::Ref<engine::Text> rewardText;
};
