#pragma once
#include "engine/core/Component.h"

namespace engine {
class Image;
class Text;
} // namespace engine

// A line of the VIP window: what a level needs, and what it adds. That of the player stands out.
class VIPLevelItem : public engine::Component {
    COMPONENT(VIPLevelItem, engine::Component)
public:
    void OnEnable() override;

private:
    int VipLevelID = 1;
    engine::Ref<engine::Text> LevelText, VIPPointNeededText;
    engine::Ref<engine::Text> BuyCreditsText, DailyBonusText, HourlyBonusText;
    engine::Ref<engine::Image> IconImage;
    engine::Ref<engine::Node> Selection;
};
