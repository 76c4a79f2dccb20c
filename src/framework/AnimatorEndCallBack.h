#pragma once
#include "engine/core/Component.h"
#include "framework/Callback.h"

// Tells its view when a clip calls OnAnimationEnd.
class AnimatorEndCallBack : public engine::Component {
    COMPONENT(AnimatorEndCallBack, engine::Component)
public:
    void Init(Callback<> closeAction) { _closeAction = std::move(closeAction); }
    void OnAnimationEnd();

private:
    Callback<> _closeAction;
};
