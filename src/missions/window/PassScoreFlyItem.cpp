/*
 * Flies a star to its goal while starTransform hops, then hides the image at once and the node
 * half a second later. Fly can be called again before that fade has ended.
 */
#include "missions/window/PassScoreFlyItem.h"

#include "engine/animation/Tween.h"
#include "engine/core/Node.h"
#include "engine/particles/ParticleSystem.h"

#include <cmath>

COMPONENT_TYPE(PassScoreFlyItem, FIELD(particle), FIELD(starTransform), FIELD(starImage))

using namespace engine;

namespace {

constexpr float kHop = -222; // units, at half the way

} // namespace

Step PassScoreFlyItem::Fly(Vec2 from, Vec2 to) {
    // A fade still waiting from the last flight would switch the node off in the middle of this
    // one.
    _fade.Stop();
    Node& node = GetNode();
    node.SetActive(true);
    starImage->SetActive(true);
    // Set in world space and read back, both ends come out in the coordinates that MoveTo gets.
    node.SetWorldPosition(to);
    const Vec3 end = node.GetPlace().position;
    node.SetWorldPosition(from);
    const Vec3 start = node.GetPlace().position;
    const float way = std::hypot(end.x - start.x, end.y - start.y);
    // 0.9 s up to 300 units and 1.6 s from 1300; 800 units take 1.25 s.
    const float seconds = 0.9f + 0.7f * std::clamp((way - 300) / 1000, 0.0f, 1.0f);
    particle->Play();
    Start(Hop(seconds / 2));
    co_await MoveTo(&node, end, seconds, Ease::InSine);
    _fade = Start(Fade());
}

Step PassScoreFlyItem::Hop(float seconds) {
    co_await MoveTo(starTransform, {0, kHop}, seconds, Ease::InSine);
    co_await MoveTo(starTransform, {}, seconds, Ease::InBounce);
}

Step PassScoreFlyItem::Fade() {
    particle->Stop();
    starImage->SetActive(false);
    co_await Seconds(0.5);
    GetNode().SetActive(false);
}
