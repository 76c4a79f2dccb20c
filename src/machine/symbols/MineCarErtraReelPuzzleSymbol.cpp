#include "machine/symbols/MineCarErtraReelPuzzleSymbol.h"

#include "machine/symbols/PurseSymbol.h"

COMPONENT_TYPE(MineCarErtraReelPuzzleSymbol, FIELD(_purseSymbolText))

void MineCarErtraReelPuzzleSymbol::Init(int stop, const CoreSymbol& symbol, PuzzleReel& reel) {
    PuzzleSymbolBase::Init(stop, symbol, reel);
    if (symbol.Data->symbolType == SymbolType::Cherry)
        _purseSymbolText->Init(symbol.Data->multiplier);
}

void MineCarErtraReelPuzzleSymbol::PlayMoveEffect() {
    PlayAnimation("MineCar", "Move");
}
