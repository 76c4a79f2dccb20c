#pragma once
#include "machine/bonus_views/PuzzleFixedBonusReSpinView.h"

namespace engine {
class Animator;
} // namespace engine

class NumberTickHandler;
class PuzzleTapBoxPlayBoard;

// A few free spins, each of which begins with a jackpot symbol in the middle of every reel and may bring
// respins of its own. The machine's respins are played here as well.
class PuzzleFixedBonusFewTimesFreeSpinView : public PuzzleFixedBonusReSpinView {
    COMPONENT(PuzzleFixedBonusFewTimesFreeSpinView, PuzzleFixedBonusReSpinView)
public:
    engine::Step
    Play(CoreSmallGameBase* core, std::uint64_t bet, engine::Ref<PuzzleMachine> machine) override;

private:
    engine::Step PlayFreeSpins(const CoreSmallGameBase* core, engine::Ref<PuzzleMachine> machine);
    engine::Step HoldJackpots();
    engine::Step Settle();

    engine::Ref<engine::Animator> _moveAnimator, _settleAnim; // the way in, and the sum
    engine::Ref<PuzzleTapBoxPlayBoard> _playBoard; // free spins that are left, and what they have won
    engine::Ref<NumberTickHandler> _winAmountText;
};
