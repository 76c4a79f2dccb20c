/*
 * Shifts a node sideways in each late frame, so that it stays on the screen while its parent
 * moves; its height is left alone.
 */
#include "shell/widgets/KeepOnScreen.h"

#include "engine/core/Node.h"
#include "engine/core/World.h"

#include <algorithm>

COMPONENT_TYPE(KeepOnScreen)

namespace {

constexpr float kMargin = 24;

} // namespace

void KeepOnScreen::OnLateFrame() {
    engine::Node& node = GetNode();
    const engine::Matrix& parent = node.Parent()->ToWorld();
    const float scale = std::max(parent.x.x, 0.01f); // nothing is to be seen of a parent that is smaller
    // How far the node's middle may lie from the screen's middle, at x = 0. A screen of 1000 and a
    // node of 200 at scale 1 give 400 - 24 = 376.
    const float room = (engine::World::Current().Size().x - node.Size().x * scale) / 2 - kMargin;
    // A node wider than the screen makes the room negative. Raised to 0, it keeps the bounds of
    // clamp in order and centres the node.
    const float middle = std::clamp(parent.origin.x, -std::max(room, 0.0f), std::max(room, 0.0f));
    // Back into the parent's units: with a parent at 450 and room of 376, the node moves by -74 at
    // scale 1.
    node.SetPosition({(middle - parent.origin.x) / scale, node.GetPlace().position.y});
}
