#pragma once
#include "engine/core/Component.h"

// Shows one of two views: one while something is open, the other while it is closed.
class CloseAndOpenUI : public engine::Component {
    COMPONENT(CloseAndOpenUI, engine::Component)
public:
    void UpdateState(bool open);

private:
    engine::Ref<engine::Node> OpenObject, CloseObject;
};
