#pragma once
#include "engine/core/Component.h"

namespace engine {
class Image;
class Text;
} // namespace engine

class SimpleCountDown;
class StoreItem;
struct BuySuccessEvent;
struct Discount;

// The store's packages of credits, the dearest in front, and below them what else a purchase does.
class BuyPanelController : public engine::Component {
    COMPONENT(BuyPanelController, engine::Component)
public:
    void OnStart() override;
    void OnEnable() override { ShowNewView(); }
    void OnDisable() override;
    void OnDestroy() override;

private:
    void OnBuySuccess(const BuySuccessEvent&) { UpdateView(); }
    void OnDiscountUsed(const Discount&) { ShowNewView(); }
    void ShowNewView(); // with the next event's ground
    void UpdateView();
    void ShowDiscount();

    std::vector<engine::Ref<StoreItem>> StoreItems;
    engine::Ref<engine::Node> ADS, VipNode; // for players who have never paid, and for all others
    engine::Ref<engine::Text> AdsTipText;
    engine::Ref<engine::Node> ExtraBgParent, ExtraPanelParent; // hold what a running event adds
    engine::Ref<engine::Node> NormalMoreObject, DiscountNode;  // the second while a discount is booked
    engine::Ref<engine::Image> StoreBg;
    engine::Ref<engine::Text> DiscountAdditionText;
    engine::Ref<SimpleCountDown> DiscountCountDown;
};
