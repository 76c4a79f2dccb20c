#pragma once
#include "engine/core/Component.h"

#include <string>

// Plays sounds that animations and controls name.
class SoundPlayItem : public engine::Component {
    COMPONENT(SoundPlayItem, engine::Component)
public:
    void PlaySound(const std::string& type); // the name of an AudioType

private:
    float volume = 0.5f;
};
