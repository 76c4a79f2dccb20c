/*
 * Shifts a node sideways each late frame, so that it stays centred on its parent but within the
 * screen's width.
 */
#include "ui/widgets/KeepOnScreen.h"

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
    // On a screen 1000 wide, a node of 200 at scale 1 may have its middle up to 376 from the
    // centre. The lower bound of 0 keeps the clamp's limits in order and centres a node that is
    // too wide.
    const float room =
        std::max((engine::World::Current().Size().x - node.Size().x * scale) / 2 - kMargin, 0.0f);
    const float middle = std::clamp(parent.origin.x, -room, room);
    node.SetPosition({(middle - parent.origin.x) / scale, node.GetPlace().position.y});
}
