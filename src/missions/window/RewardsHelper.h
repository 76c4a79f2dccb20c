#pragma once
#include "engine/core/Component.h"

namespace engine {
class Image;
class Text;
} // namespace engine

struct RewardNode;

// A reward in the windows of missions.
class RewardItem : public engine::Component {
    COMPONENT(RewardItem, engine::Component)
public:
    void ResetData(const RewardNode& reward);

private:
    engine::Ref<engine::Image> icon;
    engine::Ref<engine::Text> text;
    engine::Ref<engine::Text> priceText; // of credits, where there is room for it
};

namespace RewardsHelper {

void CreateRewardItem(const RewardNode& reward, engine::Node& parent);

} // namespace RewardsHelper
