#include "engine/widgets/ScrollView.h"

#include "engine/core/Node.h"
#include "engine/core/World.h"
#include "engine/widgets/Layout.h"

#include <cmath>

namespace engine {

COMPONENT_TYPE(
    ScrollView, FIELD(horizontal), FIELD(vertical), FIELD(ends), FIELD(inertia), OPTIONAL(_content))

namespace {

constexpr float kFriction = 2;    // the higher, the sooner a flick runs out, which it does after speed / 2
constexpr float kSpring = 16;     // the higher, the faster a glide and the way back from beyond the end
constexpr float kStretch = 0.55f; // share of the finger's way that the content follows beyond the end
constexpr float kForgetting = 25; // how fast older movement stops counting for the speed of a flick
constexpr float kCatchSpeed = 50; // from here on a touch stops the content instead of pressing a button on it
constexpr float kSlowest = 10;    // ends a motion that nobody would see
constexpr float kWheelNotch = 120; // in units of the reference screen

// Beyond the end the content follows less and less, and never further than the size of the window. That may
// be nothing.
float Stretch(float way, float size) {
    size = std::max(size, 1.0f);
    return std::copysign(size * (1 - 1 / (std::abs(way) * kStretch / size + 1)), way);
}

float Unstretch(float way, float size) {
    size = std::max(size, 1.0f);
    const float share = std::min(std::abs(way) / size, 0.99f);
    return std::copysign(size / kStretch * (1 / (1 - share) - 1), way);
}

// One axis of a motion towards a goal, which is "way" off: a spring that does not swing. Exact for any length
// of frame.
float Spring(float way, float& velocity, float seconds) {
    const float decay = std::exp(-kSpring * seconds);
    const float push = (velocity - kSpring * way) * seconds;
    const float rest = (push - way) * decay; // the new distance, seen from the goal
    velocity = (velocity - kSpring * push) * decay;
    if (std::abs(rest) > 0.5f || std::abs(velocity) > kSlowest)
        return way + rest;
    velocity = 0;
    return way;
}

float RunOut(float& velocity, float seconds) {
    const float decay = std::exp(-kFriction * seconds);
    const float way = velocity * (1 - decay) / kFriction;
    velocity = std::abs(velocity) < kSlowest ? 0 : velocity * decay;
    return way;
}

float WayBack(float windowMin, float windowMax, float min, float max, float pivot) {
    const float size = windowMax - windowMin;
    const float way = max - min <= size ? windowMin + pivot * size - (min + pivot * (max - min))
                                        : std::max(windowMax - max, std::min(windowMin - min, 0.0f));
    return std::abs(way) < 0.01f ? 0 : way; // rounding errors are no way
}

} // namespace

// --- place

Node& ScrollView::Content() const {
    if (!_content)
        _content = Node::Create("Content", &GetNode());
    return *_content;
}

ScrollView::Extent ScrollView::Measure() const {
    const Node& node = Content();
    const Rect rect = node.LocalRect();
    const Vec3 scale = node.GetPlace().scale;
    const Vec2 origin = node.LocalPosition();
    return {
        node.Parent()->LocalRect(),
        {origin + rect.min * Vec2{scale.x, scale.y}, origin + rect.max * Vec2{scale.x, scale.y}}};
}

Vec2 ScrollView::WayBack(Vec2 position) const {
    if (ends == ScrollEnds::Free)
        return {};
    const auto [window, content] = Measure();
    const Vec2 shift = position - Position();
    const Vec2 min = content.min + shift, max = content.max + shift;
    const Vec2 pivot = Content().GetPlace().pivot;
    return {
        horizontal ? engine::WayBack(window.min.x, window.max.x, min.x, max.x, pivot.x) : 0,
        vertical ? engine::WayBack(window.min.y, window.max.y, min.y, max.y, pivot.y) : 0};
}

Vec2 ScrollView::Position() const {
    const Vec3 position = Content().GetPlace().position;
    return {position.x, position.y};
}

void ScrollView::SetPosition(Vec2 value) {
    Content().SetPosition({value.x, value.y, Content().GetPlace().position.z});
}

Vec2 ScrollView::NormalizedPosition() const {
    const auto [window, content] = Measure();
    const Vec2 hidden = content.Size() - window.Size();
    return {
        hidden.x > 0 ? (window.min.x - content.min.x) / hidden.x : 0,
        hidden.y > 0 ? (window.min.y - content.min.y) / hidden.y : 1};
}

void ScrollView::SetNormalizedPosition(Vec2 value) {
    const auto [window, content] = Measure();
    const Vec2 hidden = content.Size() - window.Size();
    const Vec2 way = window.min - content.min - value * hidden;
    SetPosition(Position() + Vec2{hidden.x > 0 ? way.x : 0, hidden.y > 0 ? way.y : 0});
}

// --- motion

void ScrollView::GlideTo(Vec2 position) {
    _goal = position + WayBack(position);
}

void ScrollView::Stop() {
    _velocity = {};
    _goal.reset();
}

void ScrollView::OnLateFrame() {
    LayOut(Content());
    MoveOn(static_cast<float>(World::Current().clock.UnscaledDelta()));
    _lastPosition = Position();
    const Extent now = Measure();
    if (now == _seen)
        return;
    _seen = now;
    OnScrolled();
    scrolled.Raise();
}

void ScrollView::MoveOn(float seconds) {
    if (seconds <= 0)
        return;
    const Vec2 position = Position();
    if (_isHeld) {
        const Vec2 speed = (position - _lastPosition) * (1 / seconds);
        _velocity = _velocity + (speed - _velocity) * (1 - std::exp(-kForgetting * seconds));
        return;
    }
    const Vec2 way = _goal ? *_goal - position : WayBack(position);
    if (way == Vec2() && _velocity == Vec2()) {
        _goal.reset();
        return;
    }
    const bool isSprung = _goal || ends == ScrollEnds::Elastic;
    const auto move = [&](float towards, float& velocity) {
        return isSprung && towards != 0 ? Spring(towards, velocity, seconds) : RunOut(velocity, seconds);
    };
    Vec2 next = position + Vec2{move(way.x, _velocity.x), move(way.y, _velocity.y)};
    if (ends == ScrollEnds::Clamped) {
        const Vec2 back = WayBack(next);
        next = next + back;
        _velocity = {back.x == 0 ? _velocity.x : 0, back.y == 0 ? _velocity.y : 0};
    }
    SetPosition(next);
}

// --- touches

Vec2 ScrollView::ToWindow(Vec2 point) const {
    return Content().Parent()->ToWorld().ApplyInverse(point);
}

bool ScrollView::TakesDrag(Vec2 movement) const {
    return (horizontal && movement.x != 0) || (vertical && movement.y != 0);
}

void ScrollView::Hold() {
    Stop();
    _isHeld = true;
    _lastPosition = Position(); // code may have moved it since the last frame, which is no flick
}

void ScrollView::LetGo() {
    _isHeld = false;
    if (!inertia)
        _velocity = {};
}

void ScrollView::OnBeginDrag(Vec2 point) {
    Hold();
    const Vec2 position = Position(), back = WayBack(position);
    const Vec2 size = Content().Parent()->Size();
    const Vec2 beyond{Unstretch(back.x, size.x), Unstretch(back.y, size.y)};
    _grip = position + back - beyond - ToWindow(point);
}

void ScrollView::OnDrag(Vec2 point) {
    if (!_isHeld)
        return;
    const Vec2 wanted = ToWindow(point) + _grip;
    const Vec2 position{horizontal ? wanted.x : Position().x, vertical ? wanted.y : Position().y};
    const Vec2 back = WayBack(position);
    const Vec2 size = Content().Parent()->Size();
    const Vec2 beyond =
        ends == ScrollEnds::Elastic ? Vec2{Stretch(back.x, size.x), Stretch(back.y, size.y)} : Vec2();
    SetPosition(position + back - beyond);
}

bool ScrollView::Catches() const {
    return !_isHeld && std::hypot(_velocity.x, _velocity.y) > kCatchSpeed;
}

bool ScrollView::OnWheel(Vec2 notches) {
    // A wheel turns one way only; it also moves what lies across.
    const Vec2 way = vertical ? Vec2{horizontal ? -notches.x : 0, -notches.y}
                              : Vec2{notches.x != 0 ? -notches.x : notches.y, 0};
    const Vec2 before = Goal();
    GlideTo(before + way * kWheelNotch);
    return Goal() != before;
}

void ScrollView::OnDisable() {
    Stop();
    _isHeld = false;
}

void ScrollView::Check(std::vector<std::string>& problems) {
    if (!_content)
        problems.emplace_back("there is no content to scroll");
}

} // namespace engine
