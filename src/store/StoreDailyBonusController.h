#pragma once
#include "engine/core/Component.h"

namespace engine {
class Button;
class Text;
} // namespace engine

class SimpleCountDown;

// The store's gift of the day, or the time until the next.
class StoreDailyBonusController : public engine::Component {
    COMPONENT(StoreDailyBonusController, engine::Component)
public:
    void OnStart() override;
    void OnEnable() override { Refresh(); }
    void OnFrame() override; // it may come while the player looks on
    void Collect();

private:
    void Refresh();

    engine::Ref<engine::Node> Gift, ColdDown; // one of them is shown
    engine::Ref<engine::Text> RewardText;
    engine::Ref<SimpleCountDown> NextCountDown;
    bool _canCollect = false;
};

// A badge on the button that leads to the store, while there is a gift to collect.
class StoreDailyBonusBuyButtonIcon : public engine::Component {
    COMPONENT(StoreDailyBonusBuyButtonIcon, engine::Component)
public:
    void OnFrame() override;

private:
    engine::Ref<engine::Node> Icon;
};
