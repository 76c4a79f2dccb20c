#pragma once
#include "engine/core/Component.h"

namespace engine {
class Text;
} // namespace engine

// The icon in both top bars that offers a video for credits, for as long as one may be watched.
class WatchAdsButton : public engine::Component {
    COMPONENT(WatchAdsButton, engine::Component)
public:
    void OnEnable() override;
    void OnWatchADSButtonDown();

private:
    engine::Step Refresh();

    engine::Ref<engine::Node> RewardAdsButton;
    engine::Ref<engine::Text> RewardAdsText; // the credits
};
