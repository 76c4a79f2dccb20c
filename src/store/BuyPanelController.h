#pragma once
#include "engine/core/Component.h"

namespace engine {
class Text;
} // namespace engine

class StoreItem;
struct BuySuccessEvent;

// The store's packages of credits, the dearest in front, and below them what else a purchase does.
class BuyPanelController : public engine::Component {
    COMPONENT(BuyPanelController, engine::Component)
public:
    void OnStart() override;
    void OnEnable() override { UpdateView(); }

private:
    void OnBuySuccess(const BuySuccessEvent&) { UpdateView(); }
    void UpdateView();

    std::vector<engine::Ref<StoreItem>> StoreItems;
    engine::Ref<engine::Node> ADS, VipNode; // for players who have never paid, and for all others
    engine::Ref<engine::Text> AdsTipText;
};
