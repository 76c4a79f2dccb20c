#pragma once
#include "machine/presentation/SmallGameEffectBase.h"

class AnimatorBehaviour;

// One that doesn't vanish but closes, by the trigger "off" of its animation.
class M2SmallGameEffect : public SmallGameEffectBase {
    COMPONENT(M2SmallGameEffect, SmallGameEffectBase)
public:
    void ShowEffect() override;
    void HideEffect() override;

private:
    void OnClosed(int);

    engine::Ref<AnimatorBehaviour> _animator;
    int _closeAnimEndIndex = 1; // the moment of the clip at which it is closed

    bool _isClosing = false;
};
