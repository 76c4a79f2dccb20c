/*
 * Flies an object along a random arc while a second step shrinks it, and raises Callback on the
 * way or at the end. StartMove stops what is under way, puts the object back and starts Fly, which
 * puts it back again when it is done. Both resets use the place and scale that OnCreate took, so
 * it has to run before the first flight.
 */
#include "ui/effects/ObjectCurveMovement.h"

#include "engine/animation/Tween.h"
#include "engine/core/Node.h"
#include "engine/core/World.h"
#include "utility/RandomUtility.h"

#include <cmath>

using namespace engine;

COMPONENT_TYPE(
    ObjectCurveMovement,
    FIELD(_moveObject),
    FIELD(_target),
    FIELD(EffectFlyTime),
    FIELD(TriggerCallbackPercentage),
    FIELD(Curvature),
    FIELD(FlyXOffset),
    FIELD(FlyYOffset))

namespace {

constexpr float kScaleAtTheEnd = 0.3f;

float Scatter(int range) {
    return static_cast<float>(RandomUtility::RandomRangeWithoutRandomGenerator(-range, range));
}

} // namespace

Path ObjectCurveMovement::GetPath(Vec2 start, Vec2 end, const Bend& bend) {
    const Vec2 way = end - start;
    const float length = std::hypot(way.x, way.y);
    // Start and end may be the same point; the direction is then zero instead of a division by
    // zero, and only the vertical bend is left.
    const Vec2 direction = length > 0 ? way * (1 / length) : Vec2{};
    const float along = Scatter(bend.FlyXOffset), up = Scatter(bend.FlyYOffset);
    // The curvature pushes away from the straight line on the side that was drawn: with 100, a
    // draw of 40 gives 140 and one of -40 gives -140.
    const Vec2 aside = direction * along + Vec2{0, up > 0 ? up + bend.Curvature : up - bend.Curvature};
    return Path::Bezier({start, (start + end) * 0.5f + aside, end});
}

void ObjectCurveMovement::OnCreate() {
    _originPos = _moveObject->WorldPosition();
    _originScale = _moveObject->GetPlace().scale;
}

void ObjectCurveMovement::StartMove() {
    _flight.Stop();
    _shrinking.Stop();
    // A flight that was cut short leaves the object midway and partly shrunk.
    BackToInit();
    _flight = Start(Fly());
}

Step ObjectCurveMovement::Fly() {
    const Path path = GetPath(_originPos, _target->WorldPosition(), {Curvature, FlyXOffset, FlyYOffset});
    _shrinking = Start(ScaleTo(_moveObject, {kScaleAtTheEnd, kScaleAtTheEnd, kScaleAtTheEnd}, EffectFlyTime));
    const StepHandle movement = Start(MoveAlong(_moveObject, path, EffectFlyTime));
    const double start = World::Current().clock.Time();
    while (movement.IsRunning()) {
        co_await NextFrame();
        const double progress = (World::Current().clock.Time() - start) / EffectFlyTime;
        if (TriggerCallbackPercentage < 1 && progress >= TriggerCallbackPercentage)
            Callback.Raise();
    }
    // Exactly 1 is left out of the loop, so that it raises once, after the movement. The object is
    // put back only after that.
    if (TriggerCallbackPercentage == 1)
        Callback.Raise();
    BackToInit();
}

void ObjectCurveMovement::BackToInit() {
    _moveObject->SetWorldPosition(_originPos);
    _moveObject->SetScale(_originScale);
}
