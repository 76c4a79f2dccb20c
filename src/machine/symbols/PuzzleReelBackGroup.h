#pragma once
#include "engine/core/Component.h"

#include <vector>

struct ReelBackGroupEffectEvent;

// What lies behind the reels and lights up when a bonus game asks for it, in groups: one for each reel, or
// for several of them. Machines name its template in ReelBackGroup or ThemeReelBackGroup.
class PuzzleReelBackGroup : public engine::Component {
    COMPONENT(PuzzleReelBackGroup, engine::Component)
public:
    void OnCreate() override;

    // An effect at the back of a single reel, on machines that have one.
    virtual void ShowBgsEffect(int /*reelIndex*/, bool /*isShown*/) {}
    virtual void SetBgsAnimator(int /*reelIndex*/, bool /*isSpining*/, bool /*isHyping*/) {}

private:
    void OnReelBackGroupListener(const ReelBackGroupEffectEvent& event);

    std::vector<engine::Ref<engine::Node>> _bgObjects; // the lights of the groups
};
