#pragma once
#include "engine/core/Component.h"

namespace engine {
class Text;
} // namespace engine

class CoinCollectController;

// Plays a video at once and pays what offers would pay, which grows with each video of a day.
class ADSButton : public engine::Component {
    COMPONENT(ADSButton, engine::Component)
public:
    void OnFrame() override;
    void ShowRewardAD();

private:
    engine::Ref<engine::Text> Credits;
    engine::Ref<CoinCollectController> _collectioningControl;
};

// Shows the store's button while a video may be watched. A press begins a pause for all growing offers.
class StoreRewardADSButton : public engine::Component {
    COMPONENT(StoreRewardADSButton, engine::Component)
public:
    void OnFrame() override;
    void OnButtonClick();

private:
    engine::Ref<engine::Node> RewardAdsButton;
};
