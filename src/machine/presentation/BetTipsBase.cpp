/*
 * Closes an open tip on the frame in which a touch begins.
 */
#include "machine/presentation/BetTipsBase.h"

#include "engine/core/World.h"

COMPONENT_TYPE(BetTipsBase, FIELD(_stayTime))

void BetTipsBase::OnFrame() {
    if (_isShowTip && engine::World::Current().input.HasTouchBegun())
        CloseBetTip();
}
