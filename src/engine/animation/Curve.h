#pragma once
#include "engine/core/Enum.h"
#include "engine/core/Geometry.h"

#include <limits>
#include <vector>

namespace engine {

// How a motion gathers and loses speed. In forms begin gently, Out forms end gently; Back goes past its
// end and returns, Elastic swings, Bounce drops.
ENUM(
    Ease,
    Linear,
    InSine,
    OutSine,
    InOutSine,
    InQuad,
    OutQuad,
    InOutQuad,
    InCubic,
    OutCubic,
    InOutCubic,
    InExpo,
    OutExpo,
    InOutExpo,
    InBack,
    OutBack,
    InOutBack,
    InElastic,
    OutElastic,
    InOutElastic,
    InBounce,
    OutBounce,
    InOutBounce)

// The share of the way that is done after a share of the time; exactly 0 and 1 at the ends.
float At(Ease ease, float time);

// A value over a normalised time. Templates write an ease, a number that stays, or points with straight
// lines between them, where a third number is the slope at the point (a fourth: the slope after it):
//
//   "curve": "OutBack"        "curve": 1        "curve": [[0, 0], [0.6, 1.2, 0], [1, 1, 0]]
class Curve {
public:
    static constexpr float kStraight = std::numeric_limits<float>::quiet_NaN();
    struct Point {
        float time = 0;
        float value = 0;
        float slopeBefore = kStraight;
        float slopeAfter = kStraight;
    };

    Curve(Ease ease = Ease::Linear) : _ease(ease) {}
    explicit Curve(std::vector<Point> points); // by time

    float At(float time) const;

private:
    Ease _ease = Ease::Linear;
    std::vector<Point> _points; // if there are any, they count and not the ease
};

// A colour over a normalised time: "#FFCC00", ["#FFCC00", "#FF0000"] or [[0.2, "#FFCC00"], [1, "#FF000000"]].
class Gradient {
public:
    struct Point {
        float time = 0;
        Color color;
    };

    Gradient(Color color = {}) : _points{{0, color}} {}
    explicit Gradient(std::vector<Point> points); // at least one, by time

    Color At(float time) const;
    const std::vector<Point>& Points() const { return _points; }

private:
    std::vector<Point> _points;
};

} // namespace engine
