#include "ui/widgets/SubsectionScrollCell.h"

#include "engine/core/Node.h"

using namespace engine;

COMPONENT_TYPE(SubsectionScrollCell)

int SubsectionScrollCell::GetCellSize() const {
    return static_cast<int>(GetNode().Size().x);
}

Vec2 SubsectionScrollCell::GetSizeInViewPort() const {
    const Node& node = GetNode();
    const float left = node.LocalPosition().x + node.LocalRect().min.x - node.Parent()->LocalRect().min.x;
    return {left, left + node.Size().x};
}
