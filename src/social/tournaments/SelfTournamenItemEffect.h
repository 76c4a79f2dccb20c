#pragma once
#include "engine/core/Component.h"

namespace engine {
class Animator;
} // namespace engine

// Cheers or mourns when the player's rank has changed. An effect ends by itself, also if its line has gone by
// then.
class SelfTournamenItemEffect : public engine::Component {
    COMPONENT(SelfTournamenItemEffect, engine::Component)
public:
    void ShowUpEffect();
    void ShowDownEffect();

private:
    engine::Ref<engine::Animator> UpEffect, DownEffect;
    engine::StepHandle _up, _down;
};
