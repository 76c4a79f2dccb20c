/*
 * Builds the mesh of a snake along a smooth curve and fits it between two cells. On creation a
 * body samples its Curve and lays textured quads along it, the head last. SetSnake picks the body
 * whose height is nearest to the distance, then turns and scales the whole snake to span it. It
 * returns that body, so that the piece can slide along the same curve that was drawn.
 */
#include "activities/snakes/NewSnakeLadderSnake.h"

#include "engine/animation/Path.h"
#include "engine/core/Node.h"

#include <algorithm>
#include <cmath>
#include <numbers>

using namespace engine;

COMPONENT_TYPE(NewSnakeLadderControlPoint, FIELD(ControlPoints))
COMPONENT_TYPE(NewSnakeLadderSnake, FIELD(_snakeBodies))

namespace {

constexpr int kResolution = 10; // pieces of the curve from one control point to the next

// Of the drawing, in units of a snake that isn't stretched.
constexpr float kHead = 104, kHalfBody = 28;
constexpr float kStep = 8;        // along the body
constexpr int kStepsOfMarks = 13; // until the marks repeat
constexpr float kTail = 0.4f;     // share of the body that becomes thinner
constexpr Rect kHeadUv{{0, 0}, {2 / 3.0f, 1}}, kBodyUv{{2 / 3.0f, 0}, {1, 1}};

} // namespace

// A Catmull-Rom spline.
std::vector<Vec2> NewSnakeLadderControlPoint::Curve() const {
    // Between n control points lie n - 1 sections of kResolution points each, and the last point
    // is added at the end: 4 control points give 31.
    const int last = static_cast<int>(ControlPoints.size()) - 1;
    const auto point = [&](int index) {
        // Clamping repeats the end points as their own neighbours, so the first and last sections
        // have the four points they need.
        const Vec3& found = ControlPoints[static_cast<std::size_t>(std::clamp(index, 0, last))];
        return Vec2{found.x, found.y};
    };
    std::vector<Vec2> curve;
    for (int i = 0; i < last; ++i) {
        const Vec2 a = point(i - 1), b = point(i), c = point(i + 1), d = point(i + 2);
        for (int step = 0; step < kResolution; ++step) {
            const float t = static_cast<float>(step) / kResolution;
            curve.push_back(
                (b * 2 + (c - a) * t + (a * 2 - b * 5 + c * 4 - d) * (t * t) +
                 (b * 3 - a - c * 3 + d) * (t * t * t)) *
                0.5f);
        }
    }
    // Each section stops one step before its end, so the final point has to be added by hand.
    curve.push_back(point(last));
    return curve;
}

void NewSnakeLadderControlPoint::OnCreate() {
    const Path body = Path::Through(Curve());
    // Used as a divisor below, so the node must be at least kStep high.
    const int steps = static_cast<int>(GetNode().Size().y / kStep);
    const auto at = [&](int step) { return body.At(static_cast<float>(step) / static_cast<float>(steps)); };
    const auto side = [&](int step, float width) {
        // The direction comes from the neighbours on both sides, which keeps adjoining quads
        // flush; at the ends the point itself stands in for the missing neighbour.
        const Vec2 along = at(std::min(step + 1, steps)) - at(std::max(step - 1, 0));
        return Vec2{along.y, -along.x} * (width / std::hypot(along.x, along.y));
    };
    const auto width = [steps](int step) {
        const float left = static_cast<float>(steps - step) / static_cast<float>(steps);
        // Full width until the last 40 percent, then a rounded taper: with 10 percent left it is
        // 28 * sqrt(0.25) = 14.
        return kHalfBody * std::sqrt(std::min(left / kTail, 1.0f));
    };
    for (int step = steps; step-- > 0;) { // the tail lies below
        const int mark = step % kStepsOfMarks;
        Rect uv = kBodyUv;
        uv.min.y = static_cast<float>(mark) / kStepsOfMarks;
        uv.max.y = static_cast<float>(mark + 1) / kStepsOfMarks;
        AddQuad(at(step), at(step + 1), side(step, width(step)), side(step + 1, width(step + 1)), uv);
    }
    // The curve runs from head to tail, so forwards points against it. The quad reaches 1.1 * 52
    // ahead of the first point and 0.9 * 52 behind it, 104 in all.
    const Vec2 across = side(0, kHead / 2), forwards = Vec2{across.y, -across.x};
    AddQuad(at(0) + forwards * 1.1f, at(0) - forwards * 0.9f, across, across, kHeadUv);
}

void NewSnakeLadderControlPoint::AddQuad(Vec2 from, Vec2 to, Vec2 sideFrom, Vec2 sideTo, Rect uv) {
    // Corners and their texture places are added in the same order and must stay in step.
    points.insert(points.end(), {from + sideFrom, from - sideFrom, to - sideTo, to + sideTo});
    uvs.insert(uvs.end(), {uv.min, {uv.max.x, uv.min.y}, uv.max, {uv.min.x, uv.max.y}});
}

NewSnakeLadderControlPoint& NewSnakeLadderSnake::SetSnake(Vec2 tail, Vec2 head) {
    const Vec2 way = head - tail;
    const float length = std::hypot(way.x, way.y);
    NewSnakeLadderControlPoint& body = ChooseSnakeType(length);
    for (NewSnakeLadderControlPoint* other : _snakeBodies)
        other->GetNode().SetActive(other == &body);

    // One scale for both directions, so a longer snake also becomes thicker.
    const float scale = length / body.GetNode().Size().y;
    Node& node = GetNode();
    node.SetPosition({tail.x, tail.y, 0});
    node.SetRotation({0, 0, std::atan2(-way.x, way.y) * 180 / std::numbers::pi_v<float>});
    // Snakes whose head lies to the right of the tail are mirrored.
    node.SetScale({way.x > 0 ? -scale : scale, scale, scale});
    return body;
}

NewSnakeLadderControlPoint& NewSnakeLadderSnake::ChooseSnakeType(float length) const {
    // Of two equally near bodies the first in the list wins. The list must not be empty.
    return **std::ranges::min_element(
        _snakeBodies, {}, [length](const auto& body) { return std::abs(length - body->GetNode().Size().y); });
}
