#pragma once
#include "engine/core/Component.h"

#include <vector>

namespace engine {
class Text;
}

struct StoreGiftCardShowInfo;

// On a package of the store: how many cards come with it, and how many stars some of them have at least.
class CollectCardStoreExtra : public engine::Component {
    COMPONENT(CollectCardStoreExtra, engine::Component)
public:
    void InitItemView(const StoreGiftCardShowInfo& info);

private:
    engine::Ref<engine::Text> GiftCardNumber, SecurityStarNumber;
    std::vector<engine::Ref<engine::Node>> Stars;
};
