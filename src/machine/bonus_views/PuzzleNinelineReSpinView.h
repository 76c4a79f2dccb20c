#pragma once
#include "machine/bonus_views/BonusView.h"
#include "tables/AudioType.h"

#include <vector>

namespace engine {
class Animator;
class ParticleSystem;
} // namespace engine

class CoreNinelineReSpin;
class NinelineReSpinPuzzleSymbol;
class PuzzleTapBoxPlayBoard;
struct NinelineSpinResult;

// Bonus bets stay on the machine's reels while the others spin again, and each new one brings back all
// respins. The prize has been paid before; the view shows where it comes from.
class PuzzleNinelineReSpinView : public BonusView {
    COMPONENT(PuzzleNinelineReSpinView, BonusView)
public:
    engine::Step
    Play(CoreSmallGameBase* core, std::uint64_t bet, engine::Ref<PuzzleMachine> machine) override;

protected:
    virtual engine::Step Settle(); // what each reel pays is added up

private:
    void Enter();
    void Leave();
    engine::Step Spin(const NinelineSpinResult* respin);
    engine::Step ShowRespin(const NinelineSpinResult* respin);
    void ShowBonus(int reel);
    engine::Step ShowDoubling(int severalIndex);
    void ResetLastSpinTime(int left);
    std::vector<int> HeldReels() const;
    NinelineReSpinPuzzleSymbol& GetPuzzleSymbol(int reel) const; // in the middle row

    engine::Ref<engine::Animator> _moveAnimator;       // has a trigger "Settle"
    std::vector<engine::Ref<engine::Animator>> _cells; // effects over the reels: "Land", "Double", "Settle"
    engine::Ref<engine::Node> _borderEffect;           // around all reels, when some have been filled
    engine::Ref<engine::ParticleSystem> _spinTimesEffect;
    engine::Ref<PuzzleTapBoxPlayBoard> _playBoard; // the respins that are left; in the end the sum
    AudioType _startSound, _spinSound, _bonusSound, _resetSound, _doubleSound, _settleSound, _music;

    const CoreNinelineReSpin* _game = nullptr;
    std::uint64_t _betAmount = 0;
    engine::Ref<PuzzleMachine> _machine;
    int _lastSpinTimes = 0;     // respins that are left
    std::vector<float> _ratios; // by reel, as the player sees them; 0 while it is free
};
