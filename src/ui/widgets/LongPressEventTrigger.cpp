#include "ui/widgets/LongPressEventTrigger.h"

#include "engine/core/World.h"

using namespace engine;

COMPONENT_TYPE(LongPressEventTrigger, FIELD(DurationThreshold))

void LongPressEventTrigger::OnPress(Vec2 /*point*/) {
    timePressStarted = World::Current().clock.Time();
    isPointerDown = true;
    longPressTriggered = false;
    PointerDownEventHandler.Raise(*this);
}

void LongPressEventTrigger::OnRelease(Vec2 /*point*/) {
    isPointerDown = false;
    PointerUpEventHandler.Raise(*this);
}

void LongPressEventTrigger::OnFrame() {
    if (!isPointerDown || longPressTriggered ||
        World::Current().clock.Time() - timePressStarted <= DurationThreshold)
        return;
    longPressTriggered = true;
    LongPressEventHandler.Raise(*this);
}
