/*
 * Starts a frame timer for this component that invokes the configured calls when it ends.
 */
#include "ui/effects/WaitTimeCallFunction.h"

#include "framework/FrameTimer.h"

COMPONENT_TYPE(WaitTimeCallFunction, FIELD(Time), FIELD(WaitTimeCall), OPERATION(WaitTime))

void WaitTimeCallFunction::WaitTime(float seconds) {
    FrameTimer::Start(*this, seconds, [this] { Invoke(WaitTimeCall); });
}
