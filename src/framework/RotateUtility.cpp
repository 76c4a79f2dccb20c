#include "framework/RotateUtility.h"

#include "engine/core/Node.h"
#include "engine/core/World.h"

#include <algorithm>
#include <cmath>

using namespace engine;

namespace {

// Degrees a second, for a wheel that may slow down to nothing: because frames have a length it would come to
// rest some degrees too early.
constexpr float kCrawl = 20;

float WithinATurn(float degrees) {
    const float rest = std::fmod(degrees, 360.0f);
    return rest < 0 ? rest + 360 : rest;
}

} // namespace

Step RotateUtility::ARotateT(
    Ref<Node> view,
    float startSpeed,
    float lastSpeed,
    float distance,
    Vec3 axis,
    float minSpeed,
    RotaryType rotaryType) {
    if (!view)
        co_return;
    const Clock& clock = World::Current().clock;
    const Vec3 start = view->GetPlace().rotation;
    const Vec3 direction = axis * (rotaryType == RotaryType::Clockwise ? 1.0f : -1.0f);
    const float acceleration =
        distance == 0 ? 0 : (lastSpeed * lastSpeed - startSpeed * startSpeed) / (2 * distance);
    const float leastSpeed = minSpeed > 0 ? minSpeed : kCrawl;
    float speed = startSpeed, covered = 0;
    while (covered <= distance && (speed > 0 || acceleration > 0)) {
        const float seconds = static_cast<float>(clock.Delta());
        speed += acceleration * seconds;
        if (acceleration < 0)
            speed = std::max(speed, leastSpeed);
        covered += speed * seconds;
        view->SetRotation(view->GetPlace().rotation + direction * (speed * seconds));
        co_await NextFrame();
        if (!view)
            co_return;
    }
    const Vec3 end = start + direction * distance;
    view->SetRotation({WithinATurn(end.x), WithinATurn(end.y), WithinATurn(end.z)});
}
