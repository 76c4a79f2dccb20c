/*
 * Shows and hides the whole node; derived effects can override both.
 */
#include "machine/presentation/SmallGameEffectBase.h"

#include "engine/core/Node.h"

COMPONENT_TYPE(SmallGameEffectBase)

void SmallGameEffectBase::ShowEffect() {
    GetNode().SetActive(true);
}

void SmallGameEffectBase::HideEffect() {
    GetNode().SetActive(false);
}
