#pragma once
#include "machine/bonus_views/BonusView.h"

#include <vector>

namespace engine {
class Animator;
class Text;
} // namespace engine

class CoreNinelineLuckyRatio;

// A reel that rolls down and tells by how much all bonus bets are multiplied. The prize has been paid before.
class PuzzleLuckyRatioRollReelView : public BonusView {
    COMPONENT(PuzzleLuckyRatioRollReelView, BonusView)
public:
    engine::Step
    Play(CoreSmallGameBase* core, std::uint64_t bet, engine::Ref<PuzzleMachine> machine) override;

private:
    engine::Step Roll();
    void RefreshText(int row, int ratio);
    void PlaceCells(float rolled);

    engine::Ref<engine::Animator> _animator; // brings the reel in; has a trigger "Stop"
    // Two cells take turns in showing rows, the higher rows later.
    std::vector<engine::Ref<engine::Node>> _chiliReels;
    std::vector<engine::Ref<engine::Text>> _ratioTexts, _amountTexts;

    const CoreNinelineLuckyRatio* _game = nullptr;
    std::uint64_t _amount = 0; // that the bonus bets have paid
};
