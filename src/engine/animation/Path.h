#pragma once
#include "engine/core/Geometry.h"

#include <vector>

namespace engine {

// A way across the screen. Equal shares are equal distances, however the points lie.
class Path {
public:
    static Path Through(std::vector<Vec2> points); // straight from one to the next
    static Path Bezier(std::vector<Vec2> points);  // from the first to the last, drawn towards those between

    Vec2 At(float share) const;

private:
    std::vector<Vec2> _points;
    std::vector<float> _distances; // from the start to each point
};

} // namespace engine
