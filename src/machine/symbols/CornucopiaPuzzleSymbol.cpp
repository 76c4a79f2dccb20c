#include "machine/symbols/CornucopiaPuzzleSymbol.h"

#include "shell/audio/AudioManager.h"

COMPONENT_TYPE(CornucopiaPuzzleSymbol)

void CornucopiaPuzzleSymbol::BonusEmphasize(int reelIndex) {
    PuzzleSymbolBase::BonusEmphasize(reelIndex);
    if (!IsMidSymbol()) // once for the reel
        return;
    const AudioType gong = AudioType::M92_GongRing1;
    AudioManager::PlaySound(gong, /*loop=*/false, AudioManager::GetVolumByAudioType(gong));
}
