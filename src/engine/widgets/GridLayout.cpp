#include "engine/widgets/GridLayout.h"

namespace engine {

COMPONENT_TYPE(
    GridLayout, FIELD(cellSize), FIELD(spacing), FIELD(fixed), FIELD(count), FIELD(start), FIELD(vertical))

namespace {

int DivideUp(int a, int b) {
    return (a + b - 1) / b;
}

} // namespace

// A line is a row, or a column if the grid is vertical.
int GridLayout::CellsPerLine(int cells, Vec2 room) const {
    const float fitting = vertical ? (room.y + spacing.y) / (cellSize.y + spacing.y)
                                   : (room.x + spacing.x) / (cellSize.x + spacing.x);
    const bool isLineFixed = fixed == (vertical ? GridCount::Rows : GridCount::Columns);
    const int wanted = fixed == GridCount::Free ? static_cast<int>(fitting + 0.001f) // rounding errors
        : isLineFixed                           ? count
                                                : DivideUp(cells, std::max(count, 1));
    return std::clamp(wanted, 1, std::max(cells, 1));
}

Vec2 GridLayout::Arrange(std::vector<Cell>& cells, Vec2 room) const {
    const int total = static_cast<int>(cells.size());
    if (total == 0)
        return {};
    const int perLine = CellsPerLine(total, room), lines = DivideUp(total, perLine);
    const int columns = vertical ? lines : perLine, rows = vertical ? perLine : lines;
    const bool fromRight = start == GridCorner::UpperRight || start == GridCorner::LowerRight;
    const bool fromBelow = start == GridCorner::LowerLeft || start == GridCorner::LowerRight;
    const Vec2 pitch = cellSize + spacing;
    for (int i = 0; i < total; ++i) {
        const int column = vertical ? i / perLine : i % perLine;
        const int row = vertical ? i % perLine : i / perLine;
        cells[i].size = cellSize;
        cells[i].corner = {
            pitch.x * static_cast<float>(fromRight ? columns - 1 - column : column),
            pitch.y * static_cast<float>(fromBelow ? rows - 1 - row : row)};
    }
    return pitch * Vec2{static_cast<float>(columns), static_cast<float>(rows)} - spacing;
}

} // namespace engine
