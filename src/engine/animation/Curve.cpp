#include "engine/animation/Curve.h"

#include "engine/core/Json.h"

#include <algorithm>
#include <cassert>
#include <cmath>
#include <numbers>

namespace engine {
namespace {

constexpr float kPi = std::numbers::pi_v<float>;

float InSine(float t) {
    return 1 - std::cos(t * kPi / 2);
}
float InQuad(float t) {
    return t * t;
}
float InCubic(float t) {
    return t * t * t;
}
float InExpo(float t) {
    return std::exp2(10 * (t - 1));
}
float InBack(float t) {
    constexpr float kOvershoot = 1.70158f; // a tenth of the way
    return t * t * ((kOvershoot + 1) * t - kOvershoot);
}
float InElastic(float t) {
    constexpr float kPeriod = 0.3f;
    return -std::exp2(10 * (t - 1)) * std::sin((t - 1 - kPeriod / 4) * 2 * kPi / kPeriod);
}
float InBounce(float t) {
    // Four parabolas, each with a share of the time; read from the end, where the highest is.
    constexpr float kHeight = 7.5625f, kWidth = 2.75f;
    constexpr struct {
        float end, centre, floor;
    } kBounces[] = {{1, 0, 0}, {2, 1.5f, 0.75f}, {2.5f, 2.25f, 0.9375f}, {kWidth, 2.625f, 0.984375f}};
    const float way = (1 - t) * kWidth;
    const auto* bounce = kBounces;
    while (way > bounce->end)
        ++bounce;
    const float rest = (way - bounce->centre) / kWidth;
    return 1 - (kHeight * rest * rest + bounce->floor);
}

// In the order of the enumeration, where each is followed by its Out and InOut forms.
constexpr float (*kInForms[])(float) = {InSine, InQuad, InCubic, InExpo, InBack, InElastic, InBounce};

template <class Point>
bool IsInOrder(const std::vector<Point>& points) {
    return std::is_sorted(
        points.begin(), points.end(), [](const Point& a, const Point& b) { return a.time < b.time; });
}

template <class Point>
void CheckPoints(const std::vector<Point>& points) {
    if (points.empty())
        throw std::runtime_error("there have to be points");
    if (!IsInOrder(points))
        throw std::runtime_error("the points must be in the order of their times");
}

template <class Point>
auto FindAfter(const std::vector<Point>& points, float time) {
    return std::find_if(
        points.begin(), points.end(), [time](const Point& point) { return point.time > time; });
}

} // namespace

float At(Ease ease, float t) {
    if (t <= 0 || t >= 1)
        return t <= 0 ? 0.0f : 1.0f;
    if (ease == Ease::Linear)
        return t;
    const int index = static_cast<int>(ease) - 1;
    const auto in = kInForms[index / 3];
    switch (index % 3) {
    case 0:
        return in(t);
    case 1:
        return 1 - in(1 - t);
    default:
        return t < 0.5f ? in(2 * t) / 2 : 1 - in(2 - 2 * t) / 2;
    }
}

Curve::Curve(std::vector<Point> points) : _points(std::move(points)) {
    assert(IsInOrder(_points));
    for (std::size_t i = 1; i < _points.size(); ++i) {
        Point &from = _points[i - 1], &to = _points[i];
        const float time = to.time - from.time;
        const float slope = time > 0 ? (to.value - from.value) / time : 0;
        if (std::isnan(from.slopeAfter))
            from.slopeAfter = slope;
        if (std::isnan(to.slopeBefore))
            to.slopeBefore = slope;
    }
}

float Curve::At(float time) const {
    if (_points.empty())
        return engine::At(_ease, time);
    const auto to = FindAfter(_points, time);
    if (to == _points.begin() || to == _points.end())
        return to == _points.begin() ? to->value : _points.back().value;

    // The cubic through both points with their slopes.
    const Point& from = *(to - 1);
    const float span = to->time - from.time;
    const float t = (time - from.time) / span;
    const float rest = 1 - t;
    return rest * rest * ((1 + 2 * t) * from.value + t * span * from.slopeAfter) +
        t * t * ((1 + 2 * rest) * to->value - rest * span * to->slopeBefore);
}

Gradient::Gradient(std::vector<Point> points) : _points(std::move(points)) {
    assert(!_points.empty() && IsInOrder(_points));
}

Color Gradient::At(float time) const {
    const auto to = FindAfter(_points, time);
    if (to == _points.begin() || to == _points.end())
        return to == _points.begin() ? to->color : _points.back().color;
    const Point& from = *(to - 1);
    const float share = (time - from.time) / (to->time - from.time);
    const auto mix = [share](std::uint8_t a, std::uint8_t b) {
        return static_cast<std::uint8_t>(static_cast<float>(a) + static_cast<float>(b - a) * share + 0.5f);
    };
    return {
        mix(from.color.r, to->color.r),
        mix(from.color.g, to->color.g),
        mix(from.color.b, to->color.b),
        mix(from.color.a, to->color.a)};
}

Ease ReadEase(const Json& json) {
    const std::string name = json;
    const std::optional<Ease> ease = FromName<Ease>(name);
    if (!ease)
        throw std::runtime_error("no such ease: " + name);
    return *ease;
}

Curve ReadCurve(const Json& json) {
    if (json.is_string())
        return ReadEase(json);
    if (json.is_number())
        return Curve({{0, json}});
    std::vector<Curve::Point> points;
    for (const Json& entry : json) {
        Curve::Point& point = points.emplace_back(Curve::Point{entry.at(0), entry.at(1)});
        if (entry.size() > 2)
            point.slopeBefore = point.slopeAfter = entry[2];
        if (entry.size() > 3)
            point.slopeAfter = entry[3];
    }
    CheckPoints(points);
    return Curve(std::move(points));
}

Gradient ReadGradient(const Json& json) {
    if (json.is_string())
        return ReadColor(json);
    std::vector<Gradient::Point> points;
    for (const Json& entry : json) {
        if (entry.is_array()) {
            points.push_back({entry.at(0), ReadColor(entry.at(1))});
        } else { // evenly spread
            const float last = std::max(1.0f, static_cast<float>(json.size()) - 1);
            points.push_back({static_cast<float>(points.size()) / last, ReadColor(entry)});
        }
    }
    CheckPoints(points);
    return Gradient(std::move(points));
}

} // namespace engine
