/*
 * Registers the component whose OnFrame runs the timer tasks.
 */
#include "framework/TimerSystem.h"

COMPONENT_TYPE(TimerSystem)
