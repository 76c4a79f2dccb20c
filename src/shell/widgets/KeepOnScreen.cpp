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
    const float middle = node.Parent()->WorldPosition().x;
    const float limit = std::max(0.0f, (engine::World::Current().Size().x - node.Size().x) / 2 - kMargin);
    node.SetPosition({std::clamp(middle, -limit, limit) - middle, node.GetPlace().position.y});
}
