/*
 * Adds a gong to the ordinary emphasis of a bonus symbol, its sound picked by the reel's index.
 */
#include "machine/symbols/CornucopiaPuzzleSymbol.h"

#include "ui/audio/AudioManager.h"
#include "utility/ListUtility.h"

COMPONENT_TYPE(CornucopiaPuzzleSymbol)

namespace {

// Higher with each reel.
constexpr AudioType kGongs[] = {AudioType::M92_GongRing1, AudioType::M92_GongRing2, AudioType::M92_GongRing3};

} // namespace

void CornucopiaPuzzleSymbol::BonusEmphasize(int reelIndex) {
    // The base is called for symbols in any row; the check for the middle applies to the gong
    // alone.
    PuzzleSymbolBase::BonusEmphasize(reelIndex);
    if (IsMidSymbol()) // once for the reel
        AudioManager::PlayOwnSound(ListUtility::GetOrLast(kGongs, reelIndex));
}
