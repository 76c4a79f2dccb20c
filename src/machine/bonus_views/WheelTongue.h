#pragma once
#include "engine/core/Component.h"

namespace engine {
class AudioSource;
} // namespace engine

class WheelController;

// Hangs over the rim of a wheel, which has a peg between each two cells. They push it aside, and it snaps
// back with a tick.
class WheelTongue : public engine::Component {
    COMPONENT(WheelTongue, engine::Component)
public:
    void OnEnable() override;
    void OnLateFrame() override;

private:
    void Tick();

    engine::Ref<WheelController> _wheel;
    engine::Ref<engine::AudioSource> _sound;
    float _angle = 0, _bent = 0; // degrees: of the wheel in the last frame, and of the tongue
    double _nextTick = 0;
};
