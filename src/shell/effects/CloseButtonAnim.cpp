/*
 * Registers the component and lets animation clips call OnCloseButtonFinish.
 */
#include "shell/effects/CloseButtonAnim.h"

COMPONENT_TYPE(CloseButtonAnim, CLIP_EVENT(OnCloseButtonFinish))
