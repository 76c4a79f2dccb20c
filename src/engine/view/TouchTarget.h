#pragma once
#include "engine/core/Component.h"
#include "engine/core/Geometry.h"

#include <string>

namespace engine {

enum class EditKey;

// A component that touches of its node are for, and touches of anything below the node that has no targets
// of its own. All targets of a node hear the same.
class TouchTarget : public Component {
    COMPONENT(TouchTarget, Component)
public:
    // A finger or the mouse comes over the node and leaves it.
    virtual void OnEnter() {}
    virtual void OnExit() {}

    // Every press ends with a release, wherever the finger is by then, or when a drag takes it away. A click
    // follows if the finger has stayed.
    virtual void OnPress(Vec2 /*point*/) {}
    virtual void OnRelease(Vec2 /*point*/) {}
    virtual void OnClick() {}

    // A finger that moves further than a tap does drags the nearest target, here or above, that takes it.
    virtual bool TakesDrag(Vec2 /*movement*/) const { return false; }
    virtual void OnBeginDrag(Vec2 /*point*/) {}
    virtual void OnDrag(Vec2 /*point*/) {}
    virtual void OnEndDrag(Vec2 /*point*/) {}

    // True if a press here stops a motion, and is then for this target instead of what lies on it.
    virtual bool Catches() const { return false; }
    virtual bool OnWheel(Vec2 /*notches*/) { return false; } // false passes it on to the next above

    // While it has the focus of the input.
    virtual void OnType(const std::string& /*text*/) {}
    virtual void OnKey(EditKey /*key*/) {}
    virtual void OnFocusEnd() {}
};

// Lets a whole window or bar ignore touches for a while: they end here instead of reaching targets below.
class TouchGroup : public Component {
    COMPONENT(TouchGroup, Component)
public:
    bool takesTouches = true;
};

} // namespace engine
