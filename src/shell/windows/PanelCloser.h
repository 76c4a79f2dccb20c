#pragma once
#include "engine/core/Component.h"
#include "framework/Callback.h"

namespace engine {
class Animator;
} // namespace engine

// Lets a window leave with an animation: the trigger "close" of an animator on the same node, whose clip
// calls OnClosed at its end. Then the window hides itself.
class PanelCloser : public engine::Component {
    COMPONENT(PanelCloser, engine::Component)
public:
    void Close(Callback<bool> closed); // false if something else has hidden the window meanwhile
    bool IsClosing() const { return static_cast<bool>(_closed); }

    void OnClosed() { End(true); }
    void OnDisable() override { End(false); }

private:
    void End(bool isClosed);

    engine::Ref<engine::Animator> _jump; // optional
    Callback<bool> _closed;
};
