/*
 * Chains its animations through callbacks set in Show: the effect's clip starts the movement, the
 * movement's callback hides the effect and triggers the target, and the target's clip closes the
 * window.
 */
#include "cards/album/CollectNeedRevealCardPopWindow.h"

#include "engine/core/Node.h"
#include "framework/AnimatorBehaviour.h"
#include "ui/effects/ObjectCurveMovement.h"

COMPONENT_TYPE(CollectNeedRevealCardPopWindow, FIELD(effect), FIELD(target), FIELD(movement))

namespace {

constexpr int kCollectTargetAnimTag = 1, kCollectCardStartFlyTag = 2;

} // namespace

void CollectNeedRevealCardPopWindow::Show() {
    PopUpControler::Show();
    effect->RegisteCallBack(kCollectCardStartFlyTag, {this, [this](int) { movement->StartMove(); }});
    target->RegisteCallBack(kCollectTargetAnimTag, {this, [this](int) { Close(); }});
    movement->Callback.Add(this, [this] {
        effect->GetNode().SetActive(false);
        target->SetTrigger("Play", kCollectTargetAnimTag);
    });
}
