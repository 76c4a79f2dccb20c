#pragma once
#include "engine/core/Component.h"

#include <string>

struct CollectingCoinsEffectEvent;

// Coins fly to the credits, which then count up.
class MapEffect : public engine::Component {
    COMPONENT(MapEffect, engine::Component)
public:
    void OnStart() override;

    engine::Ref<engine::Node> to; // the coin beside the credits

private:
    void OnCollectingCoins(const CollectingCoinsEffectEvent& event);
    engine::Step Fly(float delay);

    engine::Ref<engine::Node> _from;
    std::string _coinTemplate;
};
