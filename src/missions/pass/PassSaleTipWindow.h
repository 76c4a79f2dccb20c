#pragma once
#include "ui/windows/SimpleTipView.h"

namespace engine {
class Text;
} // namespace engine

// A short offer of the season's pass, outside the queue of windows.
class PassSaleTipWindow : public SimpleTipView {
    COMPONENT(PassSaleTipWindow, SimpleTipView)
public:
    void BuyPass();

private:
    void OnInit() override;

    engine::Ref<engine::Text> priceText;
};
