#include "engine/widgets/LinearLayout.h"

#include "engine/core/Node.h"

#include <algorithm>

namespace engine {

COMPONENT_TYPE(LinearLayout, FIELD(vertical), FIELD(spacing))
COMPONENT_TYPE(Spacer)

Vec2 LinearLayout::Arrange(std::vector<Cell>& cells, Vec2 room) const {
    const auto length = vertical ? &Vec2::y : &Vec2::x;
    std::vector<Cell*> spacers;
    float spare = room.*length + spacing;
    for (Cell& cell : cells) {
        if (cell.node->Get<Spacer>())
            spacers.push_back(&cell);
        else
            spare -= cell.size.*length;
        spare -= spacing;
    }
    for (Cell* spacer : spacers)
        spacer->size.*length = std::max(spare / static_cast<float>(spacers.size()), 0.0f);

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
