#pragma once
#include "machine/bonus_views/BonusView.h"

enum class SmallGameState;
struct RepidHitPuzzleSpinResult;

// Symbols stay on the machine's reels while these turn again, as long as that brings more of them. The prize
// has been paid before; the view shows where it comes from.
class PuzzleFixedBonusReSpinView : public BonusView {
    COMPONENT(PuzzleFixedBonusReSpinView, BonusView)
public:
    engine::Step
    Play(CoreSmallGameBase* core, std::uint64_t bet, engine::Ref<PuzzleMachine> machine) override;

protected:
    void Enter(engine::Ref<PuzzleMachine> machine, SmallGameState state);
    void Leave();
    engine::Step HoldForRespin(const RepidHitPuzzleSpinResult* holder); // whose FixedSymbol stay
    engine::Step Spin(const RepidHitPuzzleSpinResult* spin);            // and shows what it has won
    void Release();                                                     // the reels show all by themselves

    PuzzleMachine& Machine() const { return *_machine; }
    std::uint64_t WinAmount() const { return _winAmount; }

private:
    engine::Step ShowWin(const RepidHitPuzzleSpinResult* spin);

    engine::Ref<engine::Node> _respinSign; // tells what brings another respin

    engine::Ref<PuzzleMachine> _machine;
    SmallGameState _state{};
    std::uint64_t _winAmount = 0; // that has been shown so far
};
