/*
 * Collects paid lines as colored quads in one mesh. Init must hand over the reels first;
 * ShowPayline then turns a line into a path and adds two bands along it, a wide one for the
 * outline and a narrower one in the line's color. Quads pile up until HideAllPayline clears them.
 */
#include "machine/symbols/PuzzleMultiLineBack.h"

#include "core/spin/BasicConfig.h"
#include "core/spin/CoreCheckResult.h"
#include "engine/core/Node.h"
#include "engine/view/Mesh.h"
#include "machine/MachineController.h"
#include "machine/reels/PuzzleReel.h"

#include <cmath>

using namespace engine;

COMPONENT_TYPE(
    PuzzleMultiLineBack, FIELD(_mesh), FIELD(_colors), FIELD(_outline), FIELD(_width), FIELD(_overhang))

namespace {

constexpr float kOutlineWidth = 4;

Vec2 Direction(Vec2 from, Vec2 to) {
    const Vec2 way = to - from;
    // The points must differ, as their distance is the divisor.
    return way * (1 / std::hypot(way.x, way.y));
}

} // namespace

void PuzzleMultiLineBack::Init(const std::vector<Ref<PuzzleReel>>& reels) {
    _reels = reels;
}

void PuzzleMultiLineBack::ShowPayline(const MultiLineMatchInfo& line) {
    if (line.LineId == 0)
        return; // symbols that light up together, wherever they are
    const bool hasCells = MachineController::Instance().BasicConfig().IsMultiRowMachine;
    std::vector<Vec2> path;
    for (std::size_t i = 0; i < _reels.size(); ++i) {
        const int row = line.ReelPayline[i][0];
        if (!hasCells) // else it only says whether the cell is on the line
            path.push_back(_reels[i]->GetRowPosition(row, GetNode()));
        else if (row != 0)
            path.push_back(_reels[i]->GetRowPosition(0, GetNode()));
    }
    if (_overhang > 0) { // to the pointers at the sides
        path.insert(path.begin(), path.front() - Vec2{_overhang, 0});
        path.push_back(path.back() + Vec2{_overhang, 0});
    }
    AddBand(path, _width + 2 * kOutlineWidth, _outline);
    AddBand(path, _width, _colors[line.LineId % _colors.size()]);
}

void PuzzleMultiLineBack::HideAllPayline() {
    _mesh->points.clear();
    _mesh->colors.clear();
}

// A quad for each stretch, mitred where they meet.
void PuzzleMultiLineBack::AddBand(const std::vector<Vec2>& path, float width, Color color) {
    std::vector<Vec2> edges; // from the middle of the band to its upper edge, at each point
    for (std::size_t i = 0; i < path.size(); ++i) {
        const Vec2 in = i == 0 ? Direction(path[0], path[1]) : Direction(path[i - 1], path[i]);
        // The last point has no way out, so its edge stands square to the last stretch.
        const Vec2 out = i + 1 == path.size() ? in : Direction(path[i], path[i + 1]);
        const Vec2 along = in + out;
        const float length = along.x * along.x + along.y * along.y;
        // Straight on, along is twice a unit vector and length is 4: width 12 gives an edge of 6,
        // half the band. At a right angle length is 2 and the edge grows to about 8.5, which keeps
        // the band equally wide round the bend.
        edges.push_back(Vec2{-along.y, along.x} * (width / length));
    }
    for (std::size_t i = 0; i + 1 < path.size(); ++i) {
        // The corners go round the quad, the upper edge forwards and the lower one back; another
        // order would fold it.
        for (const Vec2 corner :
             {path[i] + edges[i],
              path[i + 1] + edges[i + 1],
              path[i + 1] - edges[i + 1],
              path[i] - edges[i]}) {
            _mesh->points.push_back(corner);
            _mesh->colors.push_back(color);
        }
    }
}
