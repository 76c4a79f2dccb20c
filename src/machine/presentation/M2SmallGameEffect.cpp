/*
 * Closes in two stages: HideEffect triggers the animation, and OnClosed hides the node when the
 * callback comes. _isClosing is true in between, so a second HideEffect does nothing.
 */
#include "machine/presentation/M2SmallGameEffect.h"

#include "engine/core/Node.h"
#include "framework/AnimatorBehaviour.h"

COMPONENT_TYPE(M2SmallGameEffect, FIELD(_animator), FIELD(_closeAnimEndIndex))

void M2SmallGameEffect::ShowEffect() {
    if (std::exchange(_isClosing, false))
        GetNode().SetActive(false); // so that it opens again
    SmallGameEffectBase::ShowEffect();
}

// Also asked at the end of rounds that have shown nothing.
void M2SmallGameEffect::HideEffect() {
    if (!GetNode().IsActive() || std::exchange(_isClosing, true))
        return;
    const engine::Delegate<int> closed{this, &M2SmallGameEffect::OnClosed};
    // Removed first, so that repeated closings don't pile up registrations.
    _animator->UnregisteCallBack(_closeAnimEndIndex, closed);
    _animator->RegisteCallBack(_closeAnimEndIndex, closed);
    _animator->SetTrigger("off", _closeAnimEndIndex);
}

void M2SmallGameEffect::OnClosed(int) {
    // If ShowEffect has cleared the flag meanwhile, the node stays visible.
    if (std::exchange(_isClosing, false))
        GetNode().SetActive(false);
}
