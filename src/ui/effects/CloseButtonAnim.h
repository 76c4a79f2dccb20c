#pragma once
#include "engine/core/Component.h"
#include "engine/core/Event.h"

// Tells a panel that the clip of its close button is over, and with it the time to close.
class CloseButtonAnim : public engine::Component {
    COMPONENT(CloseButtonAnim, engine::Component)
public:
    void OnCloseButtonFinish() { OnClose.Raise(); }

    engine::Event<> OnClose;
};
