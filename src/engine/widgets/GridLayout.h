#pragma once
#include "engine/core/Enum.h"
#include "engine/widgets/Layout.h"

namespace engine {

ENUM(GridCount, Free, Columns, Rows)
ENUM(GridCorner, UpperLeft, UpperRight, LowerLeft, LowerRight)

// Children in cells of one size, row by row.
class GridLayout : public Layout {
    COMPONENT(GridLayout, Layout)
public:
    Vec2 cellSize{100, 100};
    Vec2 spacing;
    GridCount fixed = GridCount::Free; // what "count" counts; free rows take as many cells as fit
    int count = 1;
    GridCorner start = GridCorner::UpperLeft; // of the first child
    bool vertical = false;                    // column by column

private:
    int CellsPerLine(int cells, Vec2 room) const;
    Vec2 Arrange(std::vector<Cell>& cells, Vec2 room) const override;
};

} // namespace engine
