#pragma once
#include "progress/vip/VIPLevelView.h"

// The bar in the windows of the store that tells how many points the next VIP level needs. Its button leads
// to the window of all levels.
class VIPStoreBarUI : public VIPLevelView {
    COMPONENT(VIPStoreBarUI, VIPLevelView)
public:
    void LearnMoreButtonDown();

private:
    void Refresh() override;

    engine::Ref<engine::Image> NextLevelIcon;
    engine::Ref<engine::Text> DescribeText;
    engine::Ref<engine::Image> VipImagebar;
    engine::Ref<engine::Node> BarHead; // a light where the bar ends; none near its ends
};
