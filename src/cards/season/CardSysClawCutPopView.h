#pragma once
#include "cards/rules/SummaryHold.h"
#include "cards/season/CardSysPopWindow.h"

#include <optional>

namespace engine {
class Text;
}

class SkeletonBehaviour;

// The claw lifts the gift that the machine has paid already. It is about that, a ConsumeStarExtraReward.
class CardSysClawCutPopView : public CardSysPopWindow {
    COMPONENT(CardSysClawCutPopView, CardSysPopWindow)
public:
    void Show() override;
    void Hide() override;

    // Moments of its clip.
    void SetRewardRegion();
    void End();

private:
    engine::Ref<SkeletonBehaviour> _skeleton;
    engine::Ref<engine::Text> _creditsText;
    std::optional<SummaryHold> _hold; // while it is open
};
