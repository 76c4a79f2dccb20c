#pragma once
#include "machine/presentation/BetTipsBase.h"

namespace engine {
class Text;
} // namespace engine

// Why the bet didn't change, and that there is a higher one now.
class SystemBetTips : public BetTipsBase {
    COMPONENT(SystemBetTips, BetTipsBase)
public:
    bool ShowBetTip(ShowTipsType occasion) override;
    void CloseBetTip() override;

private:
    bool ShowFace(engine::Node* face);
    engine::Step Stay();

    engine::Ref<engine::Node> _lowestObj, _highestObj, _unlockObj; // one of which shows; all are optional
    engine::Ref<engine::Text> _unlockBetText;
    engine::StepHandle _stay;
};
