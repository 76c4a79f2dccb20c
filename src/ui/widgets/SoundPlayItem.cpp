#include "ui/widgets/SoundPlayItem.h"

#include "engine/core/Log.h"
#include "ui/audio/AudioManager.h"

COMPONENT_TYPE(SoundPlayItem, FIELD(volume), OPERATION(PlaySound))

void SoundPlayItem::PlaySound(const std::string& type) {
    if (const auto sound = engine::FromName<AudioType>(type))
        AudioManager::PlayEffectSound(*sound, volume);
    else
        engine::LogWarning("there is no sound ", type);
}
