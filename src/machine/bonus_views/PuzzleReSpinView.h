#pragma once
#include "machine/bonus_views/BonusView.h"

#include <vector>

namespace engine {
class Animator;
class Text;
} // namespace engine

class NumberTickHandler;

// Lamps beside the reels of a machine that spins again as long as it wins. Before each respin another one is
// lit: by its number that win is multiplied.
class PuzzleReSpinView : public BonusView {
    COMPONENT(PuzzleReSpinView, BonusView)
public:
    void Init(PuzzleMachine& machine) override;
    engine::Step
    Play(CoreSmallGameBase* core, std::uint64_t bet, engine::Ref<PuzzleMachine> machine) override;

private:
    engine::Step ShowReSpinEffect();
    engine::Step ShowRadioEffect();
    engine::Step ShowWin(engine::Ref<PuzzleMachine> machine); // and pays it
    engine::Step Multiply(std::size_t lamp, std::uint64_t from, std::uint64_t to);
    void EndSmallGame();

    std::vector<engine::Ref<engine::Animator>> _lamps;   // Tip and Boom, and whether IsLit
    std::vector<engine::Ref<engine::Text>> _ratios;      // on the lamps
    std::vector<engine::Ref<engine::Node>> _boomEffects; // of the second lamp, the third ...
    engine::Ref<engine::Node> _win;                      // stands where wins are shown
    engine::Ref<NumberTickHandler> _betWinNum;
    engine::Ref<engine::Text> _flyingRatio;
    bool _isShowing = false; // something that the next respin waits for
};
