#pragma once
#include "engine/core/Component.h"

namespace engine {
class ParticleSystem;
} // namespace engine

// Coins that burst out where a gift is collected.
class FriendCoinController : public engine::Component {
    COMPONENT(FriendCoinController, engine::Component)
public:
    void Play();
    void Stop();

private:
    engine::Ref<engine::ParticleSystem> _particle; // optional
};
