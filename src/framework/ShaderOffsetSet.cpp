/*
 * Turns an animated column and row into the texture corners of a mesh, once for each change to
 * another whole cell.
 */
#include "framework/ShaderOffsetSet.h"

#include "engine/core/Node.h"
#include "engine/view/Mesh.h"

#include <cmath>

using namespace engine;

COMPONENT_TYPE(ShaderOffsetSet, FIELD(offset_X), FIELD(offset_Y), FIELD(Width), FIELD(Height))

void ShaderOffsetSet::OnLateFrame() {
    const Vec2 cell{offset_X, offset_Y};
    if (cell == _last || std::floor(cell.x) != cell.x || std::floor(cell.y) != cell.y)
        return;
    _last = cell;
    // In a sheet of 4 by 2, cell {1, 1} has size {0.25, 0.5} and reaches from {0.25, 0.5} to {0.5,
    // 1}.
    const Vec2 size{1 / static_cast<float>(Width), 1 / static_cast<float>(Height)};
    const Vec2 begin = cell * size, end = begin + size;
    if (Mesh* sheet = GetNode().Get<Mesh>())
        sheet->uvs = {begin, {end.x, begin.y}, end, {begin.x, end.y}};
}

void ShaderOffsetSet::Check(std::vector<std::string>& problems) {
    if (!GetNode().Get<Mesh>())
        problems.emplace_back("its node has no mesh");
    if (Width < 1 || Height < 1)
        problems.emplace_back("a sheet has at least one cell");
}
