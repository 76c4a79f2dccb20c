#pragma once
#include "engine/core/Component.h"

// What a machine shows over its reels while a bonus game turns them.
class SmallGameEffectBase : public engine::Component {
    COMPONENT(SmallGameEffectBase, engine::Component)
public:
    virtual void ShowEffect();
    virtual void HideEffect();
};
