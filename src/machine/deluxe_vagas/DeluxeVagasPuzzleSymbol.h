#pragma once
#include "machine/symbols/PuzzleSymbolBase.h"

class BonusBetLabel;

// Of M81. Most stops of its strips are volatile: each spin draws what they show. Wilds and bonus bets tell
// what they carry.
class DeluxeVagasPuzzleSymbol : public PuzzleSymbolBase {
    COMPONENT(DeluxeVagasPuzzleSymbol, PuzzleSymbolBase)
public:
    void StartRoll() override { _isReelRolling = true; } // what stands there stays until it has left
    void Fresh(const CoreSymbol& symbol, int reelIndex, bool shouldHalt) override;

    void ShowWin(WinType type, bool shouldRespin) override;
    void StartWinNotMatchEffect() override;
    void EndWinNotMatchEffect() override;

private:
    void InitLabel();
    void OnBetChange();

    CoreSymbol _curCoreSymbol;       // that it shows
    BonusBetLabel* _label = nullptr; // made when first needed: machines open sooner
};
