#include "machine/symbols/CornucopiaPuzzleSymbol.h"

COMPONENT_TYPE(CornucopiaPuzzleSymbol)

void CornucopiaPuzzleSymbol::BonusEmphasize(int reelIndex) {
    PuzzleSymbolBase::BonusEmphasize(reelIndex);
    if (IsMidSymbol()) // once for the reel
        PlayOwnSound(AudioType::M92_GongRing1);
}
