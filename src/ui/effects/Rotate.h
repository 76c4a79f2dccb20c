#pragma once
#include "engine/core/Component.h"
#include "engine/core/Geometry.h"

// Turns its node evenly about the upright axis, as a coin on its edge.
class Rotate : public engine::Component {
    COMPONENT(Rotate, engine::Component)
public:
    void OnStart() override;
    void OnFrame() override;

private:
    engine::Vec3 _angle; // degrees
};
