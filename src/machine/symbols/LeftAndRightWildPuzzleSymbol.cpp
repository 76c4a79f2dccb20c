/*
 * Lights a bonus wild that passes IsMidSymbol when a small game state begins, and clears that
 * effect at the next roll.
 */
#include "machine/symbols/LeftAndRightWildPuzzleSymbol.h"

COMPONENT_TYPE(LeftAndRightWildPuzzleSymbol)

void LeftAndRightWildPuzzleSymbol::StartRoll() {
    PuzzleSymbolBase::StartRoll();
    HideStrongSpecialEffect();
}

void LeftAndRightWildPuzzleSymbol::StateIn(SmallGameState) {
    if (IsMidSymbol() && Symbol().Data->symbolType == SymbolType::BonusWild)
        ShowStrongSpecialHintEffect();
}
