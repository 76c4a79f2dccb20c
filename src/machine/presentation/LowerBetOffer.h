#pragma once
#include "engine/core/Component.h"

namespace engine {
class Text;
} // namespace engine

// Tells a player whose credits don't pay for his bet any more which one they still pay for, and sets it.
class LowerBetOffer : public engine::Component {
    COMPONENT(LowerBetOffer, engine::Component)
public:
    void OnFrame() override;
    void Accept();

private:
    engine::Ref<engine::Node> _offer, _otherwise; // the second one shows while there is no such bet
    engine::Ref<engine::Text> _text;
    int _betIndex = 0;
};
