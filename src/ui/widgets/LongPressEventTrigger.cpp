/*
 * Turns touches into events for press, long press and release. OnPress notes the time and OnFrame
 * compares it with the threshold while the finger is down.
 */
#include "ui/widgets/LongPressEventTrigger.h"

#include "engine/core/World.h"

using namespace engine;

COMPONENT_TYPE(LongPressEventTrigger, FIELD(DurationThreshold))

void LongPressEventTrigger::OnPress(Vec2 /*point*/) {
    _timePressStarted = World::Current().clock.Time();
    _isPointerDown = true;
    _longPressTriggered = false;
    PointerDownEventHandler.Raise(*this);
}

void LongPressEventTrigger::OnRelease(Vec2 /*point*/) {
    _isPointerDown = false;
    PointerUpEventHandler.Raise(*this);
}

void LongPressEventTrigger::OnFrame() {
    if (!_isPointerDown || _longPressTriggered ||
        World::Current().clock.Time() - _timePressStarted <= DurationThreshold)
        return;
    // Set before the event, so that its handlers already see IsLongPress as true and a press
    // raises it just once.
    _longPressTriggered = true;
    LongPressEventHandler.Raise(*this);
}
