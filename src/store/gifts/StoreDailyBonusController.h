#pragma once
#include "engine/core/Component.h"

namespace engine {
class Text;
} // namespace engine

class SimpleCountDown;

// The store's gift of the day, or the time until the next. Who has collected yesterday's sees how long
// today's keeps him in the row. Without the server's time there is neither.
class StoreDailyBonusController : public engine::Component {
    COMPONENT(StoreDailyBonusController, engine::Component)
public:
    void OnEnable() override { OnFrame(); }
    void OnFrame() override; // the gift may come, grow or begin anew while the player looks on
    void Collect();

private:
    engine::Ref<engine::Node> Gift, ColdDown, Offline; // one of them is shown
    engine::Ref<engine::Node> FirstDay, InARow;        // and one of these, with the gift
    engine::Ref<engine::Text> DayText, RewardText;
    engine::Ref<SimpleCountDown> NextCountDown, BreakCountDown;
};

// A badge on the button that leads to the store, while there is a gift to collect.
class StoreDailyBonusBuyButtonIcon : public engine::Component {
    COMPONENT(StoreDailyBonusBuyButtonIcon, engine::Component)
public:
    void OnFrame() override;

private:
    engine::Ref<engine::Node> Icon;
};
