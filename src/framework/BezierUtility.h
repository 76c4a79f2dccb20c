#pragma once
#include "engine/core/Geometry.h"
#include "framework/SimpleSingleton.h"

#include <vector>

// The curve on which coins fly: from the first of its points to the last, drawn towards those between. There
// is one for all, so whoever needs it clears it, adds his points and reads the curve in one go.
class BezierUtility : public SimpleSingleton<BezierUtility> {
public:
    void AddPosition(engine::Vec3 point) { _positions.push_back(point); }
    void ClearPosition() { _positions.clear(); }

    engine::Vec3 GetPointAt(float t) const; // 0 to 1

    static engine::Vec3 GetPoint(engine::Vec3 p1, engine::Vec3 p2, float t) { return p1 + (p2 - p1) * t; }
    // Between each two neighbours; one point fewer, unless there is only one.
    static std::vector<engine::Vec3> GetPositions(std::vector<engine::Vec3> points, float t);

private:
    std::vector<engine::Vec3> _positions;
};
