/*
 * Shakes by shifting the screen's viewport and remembers both the one at rest and the shifted one.
 * StartShake lets OnFrame jolt at a steady rate until the time is up; OneTimeShake runs its own
 * step with one jolt a frame. Both share the strength and the viewports, and both end in
 * ResetCamera.
 */
#include "ui/effects/ScreenShake.h"

#include "engine/core/World.h"
#include "utility/RandomUtility.h"

using namespace engine;

COMPONENT_TYPE(ScreenShake)

void ScreenShake::StartShake(ShakeStrength strength) {
    _strength = strength;
    _shakeTime = strength.time;
    _frameTime = 1 / strength.fps; // the first one at once
    _isShakeCamera = true;
}

void ScreenShake::OneTimeShake(ShakeStrength strength) {
    _strength = strength;
    Start(OneShock());
}

Step ScreenShake::OneShock() {
    for (const float direction : {1, -1, 1, -1, 1}) {
        Jolt(direction);
        co_await NextFrame();
    }
    ResetCamera();
}

void ScreenShake::ResetCamera() {
    _isShakeCamera = false;
    Screen& screen = World::Current().screen;
    // A viewport that somebody else has set meanwhile stays.
    if (screen.Viewport() == _moved)
        screen.SetViewport(_rest);
    _moved = {};
}

void ScreenShake::OnFrame() {
    if (!_isShakeCamera)
        return;
    const auto passed = static_cast<float>(World::Current().clock.Delta());
    _shakeTime -= passed;
    if (_shakeTime <= 0)
        return ResetCamera();
    _frameTime += passed;
    if (_frameTime <= 1 / _strength.fps)
        return;
    // Starts from zero rather than keeping the surplus, so a slow frame isn't followed by extra
    // jolts.
    _frameTime = 0;
    Jolt(1);
}

void ScreenShake::Jolt(float direction) {
    const auto draw = [&] {
        // At the default strength a random 0 gives -0.005 and a random 1 gives 0.01.
        return direction * _strength.delta * (_strength.level * RandomUtility::UnseededFloat() - 1);
    };
    Screen& screen = World::Current().screen;
    // While the viewport is still ours, the old rest is kept, so jolts don't add up and drift.
    if (screen.Viewport() != _moved) // not ours: the game has bars at its sides, or has just lost them
        _rest = screen.Viewport();
    const Vec2 shift{draw(), draw()};
    _moved = {_rest.min + shift, _rest.max + shift};
    screen.SetViewport(_moved);
}
