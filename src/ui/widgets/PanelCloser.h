#pragma once
#include "engine/core/Component.h"
#include "framework/Callback.h"

class WidgetJumpController;

// Takes a panel away, with a click and, if it can jump, once it has jumped closed. Then it calls back.
class PanelCloser : public engine::Component {
    COMPONENT(PanelCloser, engine::Component)
public:
    void Close(engine::Ref<engine::Node> panel, Callback<> closed = {});

private:
    engine::Ref<WidgetJumpController> _jumpController; // optional
};
