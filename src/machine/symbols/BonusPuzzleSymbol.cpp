/*
 * Makes a bonus symbol near the middle of its reel light up, jump and sound, with one sound for
 * the first reel and another for the rest.
 */
#include "machine/symbols/BonusPuzzleSymbol.h"

#include "machine/reels/PuzzleReel.h"
#include "machine/reels/PuzzleReelEffects.h"
#include "shell/audio/AudioManager.h"

#include <cstdlib>

COMPONENT_TYPE(BonusPuzzleSymbol)

void BonusPuzzleSymbol::BonusEmphasize(int reelIndex) {
    if (std::abs(Offset) > 1 || ShownSymbol().symbolType != SymbolType::Bonus)
        return;
    _reel->Effects().LightCell(Offset);
    Jump();
    AudioManager::PlaySound(reelIndex == 0 ? AudioType::StopReelSpecial1 : AudioType::StopReelSpecial2);
}
