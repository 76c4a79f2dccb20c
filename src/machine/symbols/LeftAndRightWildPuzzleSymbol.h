#pragma once
#include "machine/symbols/PuzzleSymbolBase.h"

// Of machines with wilds that count for the bonus game, too: one that has helped to start it stands out until
// the reels turn.
class LeftAndRightWildPuzzleSymbol : public PuzzleSymbolBase {
    COMPONENT(LeftAndRightWildPuzzleSymbol, PuzzleSymbolBase)
public:
    void StartRoll() override;
    void StateIn(SmallGameState state) override;
};
