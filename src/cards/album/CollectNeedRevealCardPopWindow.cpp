#include "cards/album/CollectNeedRevealCardPopWindow.h"

#include "engine/core/Node.h"
#include "framework/AnimatorBehaviour.h"
#include "ui/effects/ObjectCurveMovement.h"

COMPONENT_TYPE(CollectNeedRevealCardPopWindow, FIELD(effect), FIELD(target), FIELD(movement))

namespace {

constexpr int CollectTargetAnimTag = 1, CollectCardStartFlyTag = 2;

} // namespace

void CollectNeedRevealCardPopWindow::Show() {
    PopUpControler::Show();
    effect->RegisteCallBack(CollectCardStartFlyTag, {this, [this](int) { movement->StartMove(); }});
    target->RegisteCallBack(CollectTargetAnimTag, {this, [this](int) { Close(); }});
    movement->Callback.Add(this, [this] {
        effect->GetNode().SetActive(false);
        target->SetTrigger("Play", CollectTargetAnimTag);
    });
}
