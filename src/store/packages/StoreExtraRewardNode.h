#pragma once
#include "engine/core/Component.h"

namespace engine {
class Image;
class Text;
} // namespace engine

struct RewardNode;

// Tells on a package of the store what an event gives with it.
class StoreExtraRewardNode : public engine::Component {
    COMPONENT(StoreExtraRewardNode, engine::Component)
public:
    virtual void SetRewardNode(const RewardNode& reward);

protected:
    engine::Ref<engine::Image> RewardImage;
    engine::Ref<engine::Text> RewardCountText;
};
