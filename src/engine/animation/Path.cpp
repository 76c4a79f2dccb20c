#include "engine/animation/Path.h"

#include <algorithm>
#include <cassert>
#include <cmath>

namespace engine {

Path Path::Through(std::vector<Vec2> points) {
    assert(!points.empty());
    Path path;
    path._distances.push_back(0);
    for (std::size_t i = 1; i < points.size(); ++i) {
        const Vec2 way = points[i] - points[i - 1];
        path._distances.push_back(path._distances.back() + std::hypot(way.x, way.y));
    }
    path._points = std::move(points);
    return path;
}

Path Path::Bezier(std::vector<Vec2> points) {
    constexpr int kPieces = 32; // straight ones; on a screen's width the eye sees no corner
    std::vector<Vec2> result;
    for (int piece = 0; piece <= kPieces; ++piece) {
        // De Casteljau: the points between neighbours, again and again, until one is left.
        std::vector<Vec2> rest = points;
        for (std::size_t count = rest.size(); count > 1; --count) {
            for (std::size_t i = 0; i + 1 < count; ++i)
                rest[i] = rest[i] + (rest[i + 1] - rest[i]) * (static_cast<float>(piece) / kPieces);
        }
        result.push_back(rest.front());
    }
    return Through(std::move(result));
}

Vec2 Path::At(float share) const {
    const float distance = share * _distances.back();
    const auto next = std::upper_bound(_distances.begin(), _distances.end(), distance);
    if (next == _distances.begin())
        return _points.front();
    if (next == _distances.end())
        return _points.back();
    const std::size_t i = next - _distances.begin();
    const float part = (distance - _distances[i - 1]) / (_distances[i] - _distances[i - 1]);
    return _points[i - 1] + (_points[i] - _points[i - 1]) * part;
}

} // namespace engine
