#pragma once
#include "engine/core/Component.h"

// Has its node lie over the middle of its parent, or as near to that as the sides of the screen allow: for
// bubbles that tell about something near an edge.
class KeepOnScreen : public engine::Component {
    COMPONENT(KeepOnScreen, engine::Component)
public:
    void OnLateFrame() override;
};
