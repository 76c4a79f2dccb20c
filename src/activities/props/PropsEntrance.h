#pragma once
#include "activities/windows/ActivityBillboards.h"
#include "engine/core/Component.h"

class SimpleCountDown;

// A way into an event from the lobby.
class PropsEntrance : public engine::Component {
    COMPONENT(PropsEntrance, engine::Component)
public:
    void OnEnable() override;
    void OpenPrimaryView();

private:
    ::ActivityType ActivityType{};
    engine::Ref<SimpleCountDown> countDown; // optional: to the event's end
};

// The event's panel in the lobby's carousel.
class PropsBillboard : public ActivityBillboard {
    COMPONENT(PropsBillboard, ActivityBillboard)
    void OnBoardClick() override;
};
