#pragma once
#include "engine/core/Component.h"

#include <vector>

namespace engine {
class Image;
} // namespace engine

// A string of lamps around the reels, which run faster while the machine does.
class FrameLamps : public engine::Component {
    COMPONENT(FrameLamps, engine::Component)
public:
    void OnCreate() override;
    void OnFrame() override;

private:
    float _haste = 1;  // how much faster they run than the machine has them
    double _phase = 0; // changes so far
    std::vector<engine::Ref<engine::Image>> _lamps;
};
