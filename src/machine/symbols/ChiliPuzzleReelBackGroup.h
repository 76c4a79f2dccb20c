#pragma once
#include "machine/symbols/PuzzleReelBackGroup.h"

namespace engine {
class Animator;
} // namespace engine

// With an effect behind each reel, which the machine names in ReelBgEffect.
class ChiliPuzzleReelBackGroup : public PuzzleReelBackGroup {
    COMPONENT(ChiliPuzzleReelBackGroup, PuzzleReelBackGroup)
public:
    void OnCreate() override;

    void ShowBgsEffect(int reelIndex, bool isShown) override;
    void SetBgsAnimator(int reelIndex, bool isSpining, bool isHyping) override;

private:
    void HideBgsEffects();

    std::vector<engine::Ref<engine::Node>> _bgsParent; // by reel
    std::vector<engine::Animator*> _bgsAnimator;       // the same; empty without an effect
};
