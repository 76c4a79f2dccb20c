/*
 * Makes both lists of calls fields that a template can fill.
 */
#include "framework/AnimatorStateEvent.h"

COMPONENT_TYPE(AnimatorStateEvent, FIELD(OnStateEnterEvent), FIELD(OnStateExitEvent))
