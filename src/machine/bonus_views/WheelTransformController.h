#pragma once
#include "engine/core/Component.h"
#include "engine/core/Geometry.h"

// Turns its node so that its right side always points to one place on the screen, and its upper side, as far
// as that allows, the given way.
class WheelTransformController : public engine::Component {
    COMPONENT(WheelTransformController, engine::Component)
public:
    void OnLateFrame() override;

private:
    engine::Vec2 _vectorDir, _worldUpDir{0, 1};
};
