#pragma once
#include "engine/core/Component.h"
#include "engine/core/Geometry.h"

namespace engine {

// A component that touches of its node, or of anything below the node, are for.
class TouchTarget : public Component {
    COMPONENT(TouchTarget, Component)
public:
    virtual void OnPress(Vec2 /*point*/) {}
    virtual void OnDrag(Vec2 /*point*/) {}
    virtual void OnRelease(Vec2 /*point*/, bool /*inside*/) {}
};

} // namespace engine
