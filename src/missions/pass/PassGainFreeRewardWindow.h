#pragma once
#include "missions/window/GainRewardWindow.h"

namespace engine {
class Text;
} // namespace engine

// A free reward of the season, for those without the pass: beside it lies what the pass would add. Whoever
// buys it here finds the reward on the track as before.
class PassGainFreeRewardWindow : public GainRewardWindow {
    COMPONENT(PassGainFreeRewardWindow, GainRewardWindow)
public:
    void BuyPass();

private:
    void OnInit() override;

    engine::Ref<engine::Text> passWinTotalCoinsText; // what all rewards of the pass are worth
    engine::Ref<engine::Text> priceText;
};
