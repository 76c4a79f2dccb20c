#include "framework/AnimatorEndCallBack.h"

COMPONENT_TYPE(AnimatorEndCallBack, CLIP_EVENT(OnAnimationEnd))

void AnimatorEndCallBack::OnAnimationEnd() {
    if (const Callback<> closeAction = _closeAction) // it may set another one
        closeAction();
}
