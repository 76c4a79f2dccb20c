#pragma once
#include "engine/core/Component.h"

namespace engine {
class Text;
} // namespace engine

// Over the reels while free spins run: which of them this is.
class FreeSpinController : public engine::Component {
    COMPONENT(FreeSpinController, engine::Component)
public:
    // The current one from 0. A total of 0 leaves the end open.
    void SetCurrentAndTotalCount(int current, int total);
    // For machines that pause before they pay what free spins have won: how many seconds that takes.
    float PlayEndFreespinEffect();

private:
    engine::Ref<engine::Text> _freeSpinCountText;
    engine::Ref<engine::Text> _wonText; // how many there are, for the announcement
    engine::Ref<engine::Node> _effect;  // when more of them are won, and at the end

    int _totalCount = 0;
};
