/*
 * Derives the whole look of the image from one number, the seconds played. Play adds the frame's
 * time, counts the passes that are over and either hides the image or shows it at its share of the
 * current pass. FixedTime picks the frame call that does this.
 */
#include "ui/effects/ShiningImage.h"

#include "engine/core/Node.h"
#include "engine/core/World.h"

#include <cmath>

using namespace engine;

COMPONENT_TYPE(
    ShiningImage,
    FIELD(Duration),
    FIELD(Loop),
    FIELD(Delay),
    FIELD(LoopDelay),
    FIELD(FixedTime),
    FIELD(ScaledTime),
    FIELD(Curve),
    FIELD(ColorGradient),
    FIELD(StartScale),
    FIELD(EndScale),
    FIELD(ScaleCurve),
    FIELD(EditableRotation),
    FIELD(StartRotation),
    FIELD(EndRotation),
    FIELD(RotationCurve),
    OPERATION(StartPlay),
    OPERATION(StopPlay))

void ShiningImage::StartPlay() {
    // Still set after the last pass, so playing again needs StopPlay or ResetPlayParam first.
    if (_playing)
        return;
    _playing = true;
    ResetPlayParam();
}

void ShiningImage::StopPlay() {
    _playing = false;
    ResetPlayParam();
}

void ShiningImage::ResetPlayParam() {
    _passTimes = 0;
    color = {0, 0, 0, 0};
}

void ShiningImage::OnEnable() {
    Base::OnEnable();
    StartPlay();
}

void ShiningImage::OnDisable() {
    Base::OnDisable();
    StopPlay();
}

void ShiningImage::OnFrame() {
    if (!FixedTime)
        Play();
}

void ShiningImage::OnLateFrame() {
    if (FixedTime)
        Play();
}

void ShiningImage::Play() {
    // Once all passes are counted nothing moves any more, so the last look stays.
    if (!_playing || Duration == 0 || (Loop > 0 && CountPasses() >= Loop))
        return;
    const Clock& clock = World::Current().clock;
    _passTimes += static_cast<float>(ScaledTime ? clock.Delta() : clock.UnscaledDelta());
    if (_passTimes < Delay)
        return Hide();
    const int passes = CountPasses();
    // The frame that completes the last pass shows its exact end, however far the time has
    // overshot.
    if (Loop > 0 && passes >= Loop) {
        Show(1);
        return EndCallback.Raise();
    }
    float time = _passTimes - Delay;
    // Later passes begin with their pause, which comes out negative. With a Duration of 1, a
    // LoopDelay of 0.5 and no Delay, 1.2 seconds give -0.3, hidden, and 1.7 give 0.2 into the
    // second pass.
    if (passes > 0)
        time = std::fmod(time - Duration, Duration + LoopDelay) - LoopDelay;
    if (time < 0)
        return Hide();
    Show(time / Duration);
}

int ShiningImage::CountPasses() const {
    // The first pass ends without a LoopDelay before it, so it is taken off and added again as 1.
    // With the same numbers, passes end at 1, 2.5 and 4 seconds.
    const float later = _passTimes - Duration - Delay;
    return later < 0 ? 0 : static_cast<int>(later / (Duration + LoopDelay)) + 1;
}

void ShiningImage::Show(float percent) {
    const auto between = [percent](Vec3 start, Vec3 end, const engine::Curve& curve) {
        return start + (end - start) * curve.At(percent);
    };
    // Only the place in the gradient is clamped; the curves for scale and rotation may overshoot.
    color = ColorGradient.At(std::clamp(Curve.At(percent), 0.0f, 1.0f));
    GetNode().SetScale(between(StartScale, EndScale, ScaleCurve));
    if (EditableRotation)
        GetNode().SetRotation(between(StartRotation, EndRotation, RotationCurve));
}

void ShiningImage::Hide() {
    color = {0, 0, 0, 0};
    GetNode().SetScale(StartScale);
    if (EditableRotation)
        GetNode().SetRotation(StartRotation);
}
