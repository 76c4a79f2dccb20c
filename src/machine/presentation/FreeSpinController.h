#pragma once
#include "engine/core/Component.h"

#include <cstdint>

namespace engine {
class Animator;
class Text;
} // namespace engine

// Over the reels while free spins run: it announces how many have been won, tells which of them this is, and
// counts up at the end what they have won together. On machines whose FreeSpinEffectType is Pause it also
// counts down between them.
class FreeSpinController : public engine::Component {
    COMPONENT(FreeSpinController, engine::Component)
public:
    void Init(); // before the first of a run, while it is hidden
    // Announces that some have been won, also during the others: how many there are now. 0 leaves the end
    // open.
    engine::Step SetTotalCount(int total);
    // Before each of them, from 0. The reels may turn when it ends.
    virtual engine::Step SetCurrentAndTotalCount(int current, int total);
    // The machine pays the last one when it ends.
    engine::Step PlayEndFreespinEffect(std::uint64_t winAmount);

    // All that leads to an announcement, and itself: the counter may still be hidden.
    engine::StepHandle announcement;

private:
    void WriteCount();

    engine::Ref<engine::Text> _freeSpinCountText;
    engine::Ref<engine::Node> _sign;
    engine::Ref<engine::Node> _effect; // on the sign, when more are won
    engine::Ref<engine::Animator> _labelEffect;
    engine::Ref<engine::Text> _wonText;       // of the announcement
    engine::Ref<engine::Text> _countDownText; // optional
    engine::Ref<engine::Animator> _endEffect;
    engine::Ref<engine::Text> _winAmountText;   // of the end
    float _postDelay = 0.5f, _postInterval = 2; // seconds until it counts, and for which it does

    int _currentCount = 0, _totalCount = 0;
};
