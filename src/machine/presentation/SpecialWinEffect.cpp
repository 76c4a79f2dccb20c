#include "machine/presentation/SpecialWinEffect.h"

#include "framework/FrameTimer.h"
#include "shell/audio/AudioManager.h"
#include "shell/widgets/NumberTickHandler.h"

COMPONENT_TYPE(
    SpecialWinEffect,
    FIELD(_winType),
    FIELD(_number),
    FIELD(_ring),
    FIELD(_fanfare),
    FIELD(_voice),
    FIELD(_voiceDelay))

void SpecialWinEffect::PlaySounds() {
    AudioManager::PlaySound(_ring);
    AudioManager::PlaySound(_fanfare);
    FrameTimer::Instance().StartTimer(_voiceDelay, [voice = _voice] { AudioManager::PlaySound(voice); });
}

void SpecialWinEffect::StopSounds() {
    AudioManager::StopSound(_ring);
    AudioManager::StopSound(_fanfare);
}
