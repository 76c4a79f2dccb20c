/*
 * Plays a short scale animation on each enabling, after stopping one that may still run. With an
 * original scale of 1 and the defaults it goes from 0.1 to 1.05 and back to 1.
 */
#include "ui/windows/PopUpPopAnim.h"

#include "engine/animation/Tween.h"
#include "engine/core/Node.h"

using namespace engine;

COMPONENT_TYPE(
    PopUpPopAnim,
    FIELD(TargetTransform),
    FIELD(LargenDuringTime),
    FIELD(ResetDuringTime),
    FIELD(InitScaleFactor),
    FIELD(LargeScaleFactor))

void PopUpPopAnim::OnCreate() {
    // Read once, before Pop changes it: a restart halfway would otherwise take a half-grown scale
    // for the original.
    _origScale = TargetTransform->GetPlace().scale;
}

void PopUpPopAnim::OnEnable() {
    StopSteps();
    Start(Pop());
}

Step PopUpPopAnim::Pop() {
    TargetTransform->SetScale(_origScale * InitScaleFactor);
    const Vec3 large{LargeScaleFactor, LargeScaleFactor, LargeScaleFactor};
    co_await ScaleTo(TargetTransform, large, LargenDuringTime);
    co_await ScaleTo(TargetTransform, _origScale, ResetDuringTime);
}
