/*
 * Cancels the scale of the parent on each frame, then sets the node's size from the world's.
 */
#include "missions/window/FullScreenFitter.h"

#include "engine/core/Node.h"
#include "engine/core/World.h"

#include <cmath>

COMPONENT_TYPE(FullScreenFitter, FIELD(parentTrans), FIELD(widthDiff), FIELD(heightDiff))

using engine::Vec2;

namespace {

// The lengths of the two axes, so a rotation doesn't disturb them: an axis of (3, 4) gives 5.
Vec2 ScaleOf(const engine::Node& node) {
    const engine::Matrix& toWorld = node.ToWorld();
    return {std::hypot(toWorld.x.x, toWorld.x.y), std::hypot(toWorld.y.x, toWorld.y.y)};
}

} // namespace

void FullScreenFitter::OnEnable() {
    GetNode().SetWorldPosition({});
    OnFrame();
}

void FullScreenFitter::OnFrame() {
    const Vec2 wanted = ScaleOf(*parentTrans), above = ScaleOf(*GetNode().Parent());
    // Under a parent at 0.5 a wanted scale of 1 becomes 2. Zero is skipped, since it can't be
    // divided by.
    if (above.x > 0 && above.y > 0) // a window grows from nothing
        GetNode().SetScale({wanted.x / above.x, wanted.y / above.y, 1});
    GetNode().SetSize(
        engine::World::Current().Size() +
        Vec2{static_cast<float>(widthDiff), static_cast<float>(heightDiff)});
}
