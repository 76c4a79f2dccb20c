#pragma once
#include "machine/presentation/BetTipsBase.h"

namespace engine {
class Text;
} // namespace engine

// Whether spins with this bet bring points for the club. In each visit it says so once about a bet that does,
// and once about one that doesn't.
class ClubBetTip : public BetTipsBase {
    COMPONENT(ClubBetTip, BetTipsBase)
public:
    bool ShowBetTip(ShowTipsType occasion) override;
    void CloseBetTip() override;
    void OnFrame() override {} // touches leave it alone: the player may be spinning on

private:
    engine::Step Stay();

    engine::Ref<engine::Node> _canCumulative, _canotCumulative;
    engine::Ref<engine::Text> CumulativeBet, CumulativeBet1; // the lowest bet that does, in both
    engine::StepHandle _stay;
};
