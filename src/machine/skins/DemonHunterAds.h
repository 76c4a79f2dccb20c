#pragma once
#include "engine/core/Component.h"

#include <vector>

// A board beside the reels that shows its pages one after the other.
class DemonHunterAds : public engine::Component {
    COMPONENT(DemonHunterAds, engine::Component)
public:
    void OnStart() override;

private:
    engine::Step TurnPages();

    std::vector<engine::Ref<engine::Node>> _ruleNodes;
    float _intervalTime = 10; // seconds
};
