#pragma once
#include "machine/symbols/PuzzleSymbolBase.h"

// Of the machine whose bonus symbols bring respins and jackpots: before and after each of those spins they
// show what still counts. None of its symbols steps back for a win.
class RepidHitPuzzleSymbol : public PuzzleSymbolBase {
    COMPONENT(RepidHitPuzzleSymbol, PuzzleSymbolBase)
public:
    void BonusEmphasize(int reelIndex) override;
    void BeforeStartSpin(SmallGameState state) override;
    void Settle(SmallGameState state) override;
    bool IsPlayingAnimation() const override { return _tip.IsRunning(); }

    void ShowWin(WinType type, bool shouldRespin) override;
    void StartWinNotMatchEffect() override {}
    void EndWinNotMatchEffect() override {}

private:
    bool IsJackpotElement() const; // one of those that the jackpots count
    engine::Step PlayTip(std::string clip);

    engine::StepHandle _tip;
};
