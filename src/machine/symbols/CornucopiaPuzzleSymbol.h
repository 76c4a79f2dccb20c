#pragma once
#include "machine/symbols/PuzzleSymbolBase.h"

// Of the machine that beats a gong for each reel that brings the bonus game nearer.
class CornucopiaPuzzleSymbol : public PuzzleSymbolBase {
    COMPONENT(CornucopiaPuzzleSymbol, PuzzleSymbolBase)
public:
    void BonusEmphasize(int reelIndex) override;
};
