/*
 * Finds a point on a Bézier curve by interpolating between neighbours until one point is left.
 */
#include "framework/BezierUtility.h"

using namespace engine;

Vec3 BezierUtility::GetPointAt(float t) const {
    if (_positions.empty())
        return {};
    if (t <= 0)
        return _positions.front();
    if (t >= 1)
        return _positions.back();
    std::vector<Vec3> points = _positions;
    // Each pass leaves one point fewer: four become three, then two, then the one on the curve.
    while (points.size() > 1)
        points = GetPositions(std::move(points), t);
    return points.front();
}

std::vector<Vec3> BezierUtility::GetPositions(std::vector<Vec3> points, float t) {
    if (points.size() < 2)
        return points;
    // Works in place, because points[i + 1] is still unchanged when points[i] is overwritten.
    for (std::size_t i = 0; i + 1 < points.size(); ++i)
        points[i] = GetPoint(points[i], points[i + 1], t);
    points.pop_back();
    return points;
}
