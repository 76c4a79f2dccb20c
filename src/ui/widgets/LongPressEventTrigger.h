#pragma once
#include "engine/core/Event.h"
#include "engine/view/TouchTarget.h"

// Tells of the presses of a view, and once a press has lasted long enough. A finger that slides off the view
// ends the hope for a long press, but the press itself ends when it lifts.
class LongPressEventTrigger : public engine::TouchTarget {
    COMPONENT(LongPressEventTrigger, engine::TouchTarget)
public:
    float DurationThreshold = 1.5f; // seconds; longer is a long press

    engine::Event<LongPressEventTrigger&> PointerDownEventHandler, LongPressEventHandler,
        PointerUpEventHandler;

    bool IsLongPress() const { return _longPressTriggered; } // until the next press

    void OnPress(engine::Vec2 point) override;
    void OnRelease(engine::Vec2 point) override;
    void OnExit() override { _isPointerDown = false; }
    void OnFrame() override;
    void OnDisable() override { _isPointerDown = false; }

private:
    bool _isPointerDown = false, _longPressTriggered = false;
    double _timePressStarted = 0; // game time
};
