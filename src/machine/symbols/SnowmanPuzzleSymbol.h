#pragma once
#include "machine/symbols/PuzzleSymbolBase.h"

// Of machines on which wilds freeze their reel: one that lands on the line is covered with frost, until its
// reel turns again.
class SnowmanPuzzleSymbol : public PuzzleSymbolBase {
    COMPONENT(SnowmanPuzzleSymbol, PuzzleSymbolBase)
public:
    void StartRoll() override;
    void StopRoll(int reelIndex) override;
};
