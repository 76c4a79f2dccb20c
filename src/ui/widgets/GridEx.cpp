/*
 * Fits a grid's node to its children, frame by frame, along the axis that its fixed count leaves
 * open. The grid is laid out first, so that the children's positions are up to date when they are
 * measured, and the new size goes through UpdateSizeDelta, where the two classes differ in whether
 * they lay out again.
 */
#include "ui/widgets/GridEx.h"

#include "engine/core/Node.h"
#include "engine/widgets/GridLayout.h"

#include <optional>

using namespace engine;

COMPONENT_TYPE(GridEx, FIELD(AutoSize), FIELD(mLogicChildCount))
COMPONENT_TYPE(GridExUpToDown)

void GridEx::OnLateFrame() {
    Node& node = GetNode();
    const GridLayout* grid = node.Get<GridLayout>();
    if (!AutoSize || !grid || grid->fixed == GridCount::Free)
        return;
    LayOut(node);
    // Inactive children use up this count too, though they add nothing to the measured area.
    std::size_t left = mLogicChildCount > 0 ? mLogicChildCount : node.Children().size();
    std::optional<Rect> middles; // of the cells
    for (const Node* child : node.Children()) {
        if (left-- == 0)
            break;
        if (!child->IsActiveSelf())
            continue;
        const Vec2 at = child->LocalPosition();
        const Rect all = middles.value_or(Rect{at, at});
        middles = {
            {std::min(all.min.x, at.x), std::min(all.min.y, at.y)},
            {std::max(all.max.x, at.x), std::max(all.max.y, at.y)}};
    }
    // Positions 0, 110 and 220 with cells 100 wide span 220, so 320 and the padding are needed.
    const Vec2 needed = middles.value_or(Rect()).Size() + grid->cellSize +
        Vec2{grid->left + grid->right, grid->top + grid->bottom};
    const Vec2 growth = needed - node.Size(), size = node.GetPlace().size;
    const bool isWider = grid->fixed == GridCount::Rows;
    UpdateSizeDelta({size.x + (isWider ? growth.x : 0), size.y + (isWider ? 0 : growth.y)});
}

void GridEx::UpdateSizeDelta(Vec2 size) {
    GetNode().SetSize(size);
    LayOut(GetNode());
}

void GridExUpToDown::UpdateSizeDelta(Vec2 size) {
    GetNode().SetSize(size);
}
