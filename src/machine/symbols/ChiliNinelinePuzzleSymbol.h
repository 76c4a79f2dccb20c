#pragma once
#include "machine/symbols/NinelineReSpinPuzzleSymbol.h"

// The same, on machines whose reels also light up behind it: while they raise hopes, and in the bonus game.
class ChiliNinelinePuzzleSymbol : public NinelineReSpinPuzzleSymbol {
    COMPONENT(ChiliNinelinePuzzleSymbol, NinelineReSpinPuzzleSymbol)
public:
    void StartHype() override { ShowHype(true); }
    void EndHype() override { ShowHype(false); }
    void Fresh(const CoreSymbol& symbol, int reelIndex, bool shouldHalt) override;
    void StopRoll(int reelIndex) override;
    void StateIn(SmallGameState state) override;

private:
    void ShowHype(bool isShown);
    void ShowBack(bool isShown);
    void SetBack(bool isSpining, bool isHyping);
};
