#pragma once
#include "engine/core/Component.h"

#include <string>
#include <vector>

namespace engine {
class Image;
class Text;
} // namespace engine

class NumberTickHandler;

// A package of credits in a store window. It counts up to what the player gets, and a tap buys it.
class StoreItem : public engine::Component {
    COMPONENT(StoreItem, engine::Component)
public:
    void OnStart() override;
    void OnEnable() override;
    void OnDisable() override;
    void OnDestroy() override;

    // The products of the window, of which this shows one. Without it the package keeps its last.
    void InitStoreItem(const std::vector<int>& products);
    void PurchaseProduct();

private:
    void UpdateVal();
    void ShowExtras();
    void PopTag();
    engine::Step Pop();

    int _localProductID = 0; // its place among the products
    engine::Ref<engine::Image> _picture;
    engine::Ref<NumberTickHandler> _priceTxtNumberTick; // of the credits
    engine::Ref<engine::Text> _priceText;
    // Packages may lack these.
    engine::Ref<engine::Text> _oldDescriptionText, _vipPoint, _preferentialText, _disCountText;
    engine::Ref<engine::Node> _transTag; // holds the preferential text; pops when the count begins
    // Hold what running events add to the product: rewards, and badges of its button and of itself.
    engine::Ref<engine::Node> ExtraRewardParent, ExtraTagParent, ExtraBuffParent;
    float _txtTickDuration = 1, _txtTickDelay = 0;

    std::string _productID;
};
