/*
 * Lets an animation clip call OnCloseButtonFinish, which raises OnClose.
 */
#include "ui/effects/CloseButtonAnim.h"

COMPONENT_TYPE(CloseButtonAnim, CLIP_EVENT(OnCloseButtonFinish))
