#pragma once
#include "ui/windows/SimpleTipView.h"

#include <vector>

namespace engine {
class Text;
} // namespace engine

class PassBuyLevelWindow;
struct IAPCatalogData;

// Some levels of the season for sale: which one they lead to, and for how much.
class PassBuyLevelItem : public engine::Component {
    COMPONENT(PassBuyLevelItem, engine::Component)
public:
    void Init(PassBuyLevelWindow& window, const IAPCatalogData& row);
    void OnClickBuy();

private:
    engine::Ref<engine::Text> levelText, priceText;
    engine::Ref<PassBuyLevelWindow> _window;
    int _count = 0;
};

// Leads whoever has the pass faster through the season.
class PassBuyLevelWindow : public SimpleTipView {
    COMPONENT(PassBuyLevelWindow, SimpleTipView)
private:
    void OnInit() override;

    std::vector<engine::Ref<PassBuyLevelItem>> levelItemArray;
};
