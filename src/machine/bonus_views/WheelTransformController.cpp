/*
 * Works out the node's rotation anew in each late frame, from where the node and its parent are
 * then.
 */
#include "machine/bonus_views/WheelTransformController.h"

#include "engine/core/Node.h"

#include <cmath>
#include <numbers>

using namespace engine;

COMPONENT_TYPE(WheelTransformController, FIELD(_vectorDir), FIELD(_worldUpDir))

namespace {

constexpr float kHalfTurn = 180; // degrees

} // namespace

void WheelTransformController::OnLateFrame() {
    const Matrix ground = GetNode().Parent() ? GetNode().Parent()->ToWorld() : Matrix();
    const Vec2 way = _vectorDir - GetNode().WorldPosition();
    // The parent's own turn is taken off: a target at 90 degrees under a parent turned by 30 needs
    // 60.
    const float angle = std::atan2(way.y, way.x) - std::atan2(ground.x.y, ground.x.x);
    // The sign of a cross product tells on which side the target lies. With up as (0, 1), it is
    // true for targets to the left, and the half turn about x brings the upper side up again
    // without moving the right side off the target.
    const bool isUpsideDown = way.x * _worldUpDir.y < way.y * _worldUpDir.x;
    GetNode().SetRotation({isUpsideDown ? kHalfTurn : 0, 0, angle * kHalfTurn / std::numbers::pi_v<float>});
}
