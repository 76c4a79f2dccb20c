#include "engine/widgets/LinearLayout.h"

namespace engine {

COMPONENT_TYPE(LinearLayout, FIELD(vertical), FIELD(spacing))

Vec2 LinearLayout::Arrange(std::vector<Cell>& cells, Vec2 /*room*/) const {
    Vec2 whole;
    for (Cell& cell : cells) {
        const float gap = &cell == cells.data() ? 0 : spacing;
        if (vertical) {
            cell.corner.y = whole.y + gap;
            whole = {std::max(whole.x, cell.size.x), cell.corner.y + cell.size.y};
        } else {
            cell.corner.x = whole.x + gap;
            whole = {cell.corner.x + cell.size.x, std::max(whole.y, cell.size.y)};
        }
    }
    for (Cell& cell : cells) {
        if (vertical)
            cell.corner.x = (whole.x - cell.size.x) * align.x;
        else
            cell.corner.y = (whole.y - cell.size.y) * (1 - align.y);
    }
    return whole;
}

} // namespace engine
