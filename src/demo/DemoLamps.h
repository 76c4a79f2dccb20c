#pragma once
#include "engine/core/Component.h"

#include <vector>

namespace engine {
class Image;
} // namespace engine

// Lamps round the edge of a node. Every other one is lit, and they change places at a pace.
class DemoLamps : public engine::Component {
    COMPONENT(DemoLamps, engine::Component)
public:
    void OnCreate() override;
    void OnFrame() override;
    void SetPace(float changesPerSecond) { _pace = changesPerSecond; }

private:
    float _pace = 1.5f;
    double _phase = 0;
    std::vector<engine::Ref<engine::Image>> _lamps;
};
