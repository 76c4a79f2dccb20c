#pragma once
#include "machine/symbols/PuzzleSymbolBase.h"

// Of machines with wilds that glow: players can tell them on a running reel, and they burn while a stack of
// them sweeps through the window.
class RedHotPuzzleSymbol : public PuzzleSymbolBase {
    COMPONENT(RedHotPuzzleSymbol, PuzzleSymbolBase)
public:
    void Init(int stop, const CoreSymbol& symbol, PuzzleReel& reel) override;
    void ShowSpecialRollEffect(bool isShown) override;
};
