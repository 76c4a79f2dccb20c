#pragma once
#include "machine/symbols/PuzzleSymbolBase.h"

// Of machines that start their bonus game when every reel shows a bonus symbol: these stand out as long as
// that can still come.
class BonusPuzzleSymbol : public PuzzleSymbolBase {
    COMPONENT(BonusPuzzleSymbol, PuzzleSymbolBase)
public:
    void BonusEmphasize(int reelIndex) override;
};
