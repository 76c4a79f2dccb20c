/*
 * Lays a ladder between two cells: SetLadder stretches, places and turns the node, then
 * SetHoriSticks fills its new length with rungs.
 */
#include "activities/snakes/NewSnakeLadderLadder.h"

#include "engine/core/Node.h"
#include "utility/RandomUtility.h"

#include <cmath>
#include <numbers>

using namespace engine;

COMPONENT_TYPE(
    NewSnakeLadderLadder,
    FIELD(_horiStick),
    FIELD(horiStickPadding),
    FIELD(horiStickSpacing),
    FIELD(horiStickOffset),
    FIELD(horiStickheight))

namespace {

constexpr float kDegrees = 180 / std::numbers::pi_v<float>;

} // namespace

void NewSnakeLadderLadder::SetLadder(Vec2 start, Vec2 destination) {
    const Vec2 way = destination - start;
    Node& node = GetNode();
    node.SetSize({node.Size().x, std::hypot(way.x, way.y)});
    node.SetPosition({start.x, start.y, 0});
    // The angle is measured from straight up and grows to the left: a way of (-100, 100) gives
    // atan2(100, 100), which is 45 degrees.
    node.SetRotation({0, 0, std::atan2(-way.x, way.y) * kDegrees});
    SetHoriSticks(node.Size());
}

void NewSnakeLadderLadder::SetHoriSticks(Vec2 size) {
    const auto offset = [this] {
        constexpr int kSteps = 1000;
        const int drawn = RandomUtility::RandomRangeWithoutRandomGenerator(-kSteps, kSteps + 1);
        // With an offset of 4, a draw of 500 moves the end of a rung by 2.
        return horiStickOffset * static_cast<float>(drawn) / kSteps;
    };
    // With padding 20 and spacing 40, a length of 200 gives 160 / 40 + 1 = 5 rungs, at 20, 60,
    // 100, 140 and 180.
    const int count = static_cast<int>((size.y - 2 * horiStickPadding) / horiStickSpacing + 1);
    for (int i = 0; i < count; ++i) {
        const float height = horiStickPadding + horiStickSpacing * static_cast<float>(i);
        const float left = height + offset(), right = height + offset();
        // Rungs are only added here, so SetLadder expects a fresh copy of the ladder.
        Node* stick = _horiStick->Clone(&GetNode());
        stick->SetSiblingIndex(0); // behind the rails
        stick->SetPosition({-size.x / 2, left, 0});
        stick->SetRotation({0, 0, std::atan2(right - left, size.x) * kDegrees});
        stick->SetSize({std::hypot(size.x, right - left), horiStickheight});
        stick->SetActive(true);
    }
}
