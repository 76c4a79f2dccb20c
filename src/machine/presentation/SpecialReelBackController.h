#pragma once
#include "engine/core/Component.h"

#include <string>

namespace engine {
class Animator;
} // namespace engine

// An animated panel behind the symbols of all reels.
class SpecialReelBackController : public engine::Component {
    COMPONENT(SpecialReelBackController, engine::Component)
public:
    void Play(const std::string& clip);
    void PlayTrigger(const std::string& trigger);

private:
    engine::Ref<engine::Animator> _animator;
};
