#pragma once
#include "engine/core/Enum.h"
#include "engine/core/Geometry.h"
#include "engine/core/Object.h"
#include "engine/core/Step.h"

namespace engine {
class Node;
}

ENUM(RotaryType, Clockwise, AntiClockwise)

namespace RotateUtility {

// Turns a view by a distance about an axis, in degrees, while its speed changes evenly from the first to the
// last; a slowing one never turns slower than the minimum. It ends at exactly the distance, given as an
// angle from 0 to 360, or at once if the view is gone.
//
// Clockwise is along the axis: {0, 0, 1} turns as a positive rotation does.
engine::Step ARotateT(
    engine::Ref<engine::Node> view,
    float startSpeed, // degrees a second
    float lastSpeed,
    float distance,
    engine::Vec3 axis,
    float minSpeed,
    RotaryType rotaryType);

} // namespace RotateUtility
